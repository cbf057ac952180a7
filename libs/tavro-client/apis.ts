import { NodeAPI } from './core';

export class AdminAPI extends NodeAPI {
  static readonly defaultPath = '/ext/admin';
}
export class AuthAPI extends NodeAPI {
  static readonly defaultPath = '/ext/auth';
}
export class AVMAPI extends NodeAPI {
  static readonly defaultPath = '/ext/bc/X';
}
export class EVMAPI extends NodeAPI {
  static readonly defaultPath = '/ext/bc/C/avax';
}
export class HealthAPI extends NodeAPI {
  static readonly defaultPath = '/ext/health';
}
export class InfoAPI extends NodeAPI {
  static readonly defaultPath = '/ext/info';
}
export class IndexAPI extends NodeAPI {
  static readonly defaultPath = '/ext/index';
}
export class KeystoreAPI extends NodeAPI {
  static readonly defaultPath = '/ext/keystore';
}
export class MetricsAPI extends NodeAPI {
  static readonly defaultPath = '/ext/metrics';
}
export class PlatformVMAPI extends NodeAPI {
  static readonly defaultPath = '/ext/bc/P';
}

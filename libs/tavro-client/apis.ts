import { NodeAPI } from './core';

// The services of a node other than its chains, which are in kit/chainApis.ts.

export class AdminAPI extends NodeAPI {
  static readonly defaultPath = '/ext/admin';
}
export class AuthAPI extends NodeAPI {
  static readonly defaultPath = '/ext/auth';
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

import {
  AdminAPI,
  AuthAPI,
  AVMAPI,
  EVMAPI,
  HealthAPI,
  IndexAPI,
  InfoAPI,
  KeystoreAPI,
  MetricsAPI,
  PlatformVMAPI,
} from './apis';
import { AvalancheCore, type NodeAPI } from './core';
import { Defaults } from './networkParameters';
import { DefaultNetworkID, FallbackHRP, NetworkIDToHRP } from './networks';

const LOCAL_NETWORK_ID = 12345;

// The whole library under one import. The app itself imports each file by its own path.
export { BinTools } from './binTools';
export { BN } from './bn';
export { Buffer } from './buffer';
export { AvalancheCore, Tavro as default };

/** A Tavro node with all its services, set up for one network. */
export class Tavro extends AvalancheCore {
  /** The chains' ids may also be given by their letters, "X" and "C". */
  constructor(
    host?: string,
    port?: number,
    protocol = 'http',
    networkID = DefaultNetworkID,
    xChainID?: string,
    cChainID?: string,
    hrp?: string,
    skipRegistration = false,
  ) {
    super(host, port, protocol);
    const xID = chainID('X', xChainID, networkID);
    const cID = chainID('C', cChainID, networkID);
    if (networkID >= 0) this.networkID = networkID;
    this.hrp = hrp ?? NetworkIDToHRP[this.networkID] ?? FallbackHRP;
    if (skipRegistration) return;
    this.addAPI('admin', AdminAPI);
    this.addAPI('auth', AuthAPI);
    this.addAPI('xchain', AVMAPI, '/ext/bc/X', xID);
    this.addAPI('cchain', EVMAPI, '/ext/bc/C/avax', cID);
    this.addAPI('health', HealthAPI);
    this.addAPI('info', InfoAPI);
    this.addAPI('index', IndexAPI);
    this.addAPI('keystore', KeystoreAPI);
    this.addAPI('metrics', MetricsAPI);
    this.addAPI('pchain', PlatformVMAPI);
  }

  Admin(): NodeAPI | undefined {
    return this.api('admin');
  }

  Auth(): NodeAPI | undefined {
    return this.api('auth');
  }

  CChain(): NodeAPI | undefined {
    return this.api('cchain');
  }

  XChain(): NodeAPI | undefined {
    return this.api('xchain');
  }

  Health(): NodeAPI | undefined {
    return this.api('health');
  }

  Index(): NodeAPI | undefined {
    return this.api('index');
  }

  Info(): NodeAPI | undefined {
    return this.api('info');
  }

  Metrics(): NodeAPI | undefined {
    return this.api('metrics');
  }

  NodeKeys(): NodeAPI | undefined {
    return this.api('keystore');
  }

  PChain(): NodeAPI | undefined {
    return this.api('pchain');
  }
}

/** A network without parameters of its own has the local network's chains. */
function chainID(chain: 'X' | 'C', given: string | undefined, networkID: number): string {
  if (given && given.toUpperCase() !== chain) return given;
  const network = Defaults.network[networkID] ?? Defaults.network[LOCAL_NETWORK_ID];
  if (!network) throw new Error('The settings lack the local Tavro network');
  return network[chain].blockchainID;
}

import { AdminAPI, AuthAPI, HealthAPI, IndexAPI, InfoAPI, KeystoreAPI, MetricsAPI } from './apis';
import { AvalancheCore, NodeAPI } from './core';
import * as addresses from './kit/addresses';
import * as amounts from './kit/amounts';
import { AVMAPI, EVMAPI, PlatformVMAPI } from './kit/chainApis';
import { GasHelper } from './kit/fees';
import * as formats from './kit/formats';
import * as signing from './kit/signing';
import { chooseCoins, chooseStake } from './kit/spending';
import { AVMConstants } from './kit/types';
import { UnixNow, UTXOSet } from './kit/utxoSet';
import { Defaults } from './networkParameters';
import * as networks from './networks';
import { DefaultNetworkID, FallbackHRP, NetworkIDToHRP } from './networks';
import * as units from './units';

const LOCAL_NETWORK_ID = 12345;

// This file exports the whole library, some classes under the names by which its users know them. The app
// itself imports each file by its own path.
export { BinTools } from './binTools';
export { BN } from './bn';
export { Buffer } from './buffer';
export { Cache as DB } from './kit/cache';
export { GenesisAsset, GenesisData } from './kit/genesis';
export { HDNode } from './kit/hdNode';
export { JsonRpcEndpoint as Socket } from './kit/http';
export { KeyTree as Mnemonic } from './kit/phrase';
export { TxWatcher as PubSub } from './kit/signedTx';
export { AvalancheCore, Tavro as default };

export const admin = { AdminAPI };
export const auth = { AuthAPI };
export const avm = { AVMAPI, AVMConstants, UTXOSet, chooseCoins };
export const common = { NodeAPI, ...formats, ...signing };
export const evm = { EVMAPI, GasHelper };
export const health = { HealthAPI };
export const index = { IndexAPI };
export const info = { InfoAPI };
export const keystore = { KeystoreAPI };
export const metrics = { MetricsAPI };
export const platformvm = { PlatformVMAPI, UTXOSet, chooseStake };
export const utils = { Defaults, UnixNow, ...networks, ...units, ...amounts, ...addresses };

/** A Tavro node with all its services for one network. */
export class Tavro extends AvalancheCore {
  /** The ids of the chains may also be their letters, "X" and "C". */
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

/**
 * Returns the given id of a chain, or the id in the settings if only the chain's letter or nothing is given.
 * Networks that are not in the settings use the ids of the local network.
 */
function chainID(chain: 'X' | 'C', given: string | undefined, networkID: number): string {
  if (given && given.toUpperCase() !== chain) return given;
  const network = Defaults.network[networkID] ?? Defaults.network[LOCAL_NETWORK_ID];
  if (!network) throw new Error('The settings lack the local Tavro network');
  return network[chain].blockchainID;
}

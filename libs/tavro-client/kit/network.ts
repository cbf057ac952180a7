import { EvmNode } from '@libs/evm/evmNode';
import { AvalancheCore } from '../core';
import { Defaults, type NetworkParameters, serviceURLs } from '../networkParameters';
import { type Chain, parseID } from './addresses';
import { AVMAPI, EVMAPI, PlatformVMAPI } from './chainApis';

export const MainnetConfig = { networkID: 1, services: 'main' } as const;
export const TestnetConfig = { networkID: 5, services: 'test' } as const;
export type NetworkConfig = typeof MainnetConfig | typeof TestnetConfig;

/** A Tavro network. The ids that are signed come from the settings, and never from its node. */
export class TavroNetwork {
  readonly networkID: number;
  readonly parameters: NetworkParameters;
  readonly hrp: string;
  /** The id of the primary asset as a hex string. */
  readonly assetID: string;
  readonly urls: (typeof serviceURLs)['main'];
  readonly X: AVMAPI;
  readonly P: PlatformVMAPI;
  readonly C: EVMAPI;
  readonly evm: EvmNode;

  constructor({ networkID, services }: NetworkConfig) {
    const parameters = Defaults.network[networkID];
    if (!parameters?.X.avaxAssetID || !parameters.C.chainID) {
      throw new Error(`The settings lack the Tavro network ${networkID}`);
    }
    this.networkID = networkID;
    this.parameters = parameters;
    this.hrp = parameters.hrp;
    this.assetID = parseID(parameters.X.avaxAssetID);
    this.urls = serviceURLs[services];

    const [protocol, host] = this.urls.node.split('://');
    const core = new AvalancheCore(host, undefined, protocol);
    core.networkID = networkID;
    core.hrp = parameters.hrp;
    this.X = new AVMAPI(core, AVMAPI.defaultPath, parameters.X.blockchainID);
    this.P = new PlatformVMAPI(core, PlatformVMAPI.defaultPath, parameters.P.blockchainID);
    this.C = new EVMAPI(core, EVMAPI.defaultPath, parameters.C.blockchainID);
    for (const chain of [this.X, this.P, this.C]) {
      chain.assetID = this.assetID;
      chain.fee = this.txFee('X');
    }
    this.evm = new EvmNode(`${core.url}/ext/bc/C/rpc`, parameters.C.chainID);
  }

  /** Returns the id of a chain as a hex string. */
  chainID(chain: Chain): string {
    return parseID(this.parameters[chain].blockchainID);
  }

  /** Returns the fee that the X-Chain or the P-Chain burns for a transfer, an export or an import. */
  txFee(chain: 'X' | 'P'): bigint {
    const fee = this.parameters[chain].txFee;
    return fee ? fee.value : 0n;
  }
}

let current: TavroNetwork | undefined;

/** Selects the network of all wallets that are opened later. An open wallet stays on its own network. */
export async function setNetworkAsync(config: NetworkConfig): Promise<TavroNetwork> {
  current = new TavroNetwork(config);
  return current;
}

export function getNetwork(): TavroNetwork {
  if (!current) throw new Error('No Tavro network has been chosen');
  return current;
}

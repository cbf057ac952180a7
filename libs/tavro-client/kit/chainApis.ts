import { bytesToHex } from '@noble/hashes/utils.js';
import type { ZodType } from 'zod';
import { BN } from '../bn';
import { NodeAPI } from '../core';
import { type Chain, formatAddress } from './addresses';
import type { Holdings } from './addressList';
import * as forms from './responses';
import type { AssetDescription } from './types';

/** What the three chains of a node have in common. Addresses are hex strings. */
export abstract class ChainAPI extends NodeAPI {
  abstract readonly chain: Chain;

  protected async read<Value>(form: ZodType<Value>, method: string, params?: object) {
    return forms.parseResponse(form, await this.callMethod(method, params));
  }

  protected format(addresses: readonly string[]): string[] {
    return addresses.map((address) => formatAddress(this.chain, this.core.hrp, address));
  }

  /** With `sourceChain`: what was exported from there, and waits for its import. */
  async getUTXOs(addresses: readonly string[], sourceChain?: Chain): Promise<Holdings> {
    const params = { addresses: this.format(addresses), sourceChain };
    const { utxos, used } = await this.read(forms.utxosResponse, 'getUTXOs', params);
    const isUsed = new Set(used);
    return { utxos, used: addresses.filter((_, i) => isUsed.has(params.addresses[i] ?? '')) };
  }

  async submitTx(signed: Uint8Array): Promise<string> {
    return (await this.read(forms.submitResponse, 'submitTx', { tx: bytesToHex(signed) })).txID;
  }

  /** Only a transaction that has failed has a reason. */
  getTxStatus(txID: string): Promise<{ status: string; reason?: string }> {
    return this.read(forms.statusResponse, 'getTxStatus', { txID });
  }
}

export class AVMAPI extends ChainAPI {
  static readonly defaultPath = '/ext/bc/X';
  readonly chain = 'X';

  getAssetDescription(assetID: string): Promise<AssetDescription> {
    return this.read(forms.assetResponse, 'getAssetDescription', { assetID });
  }
}

/** Moves to and from the C-Chain. Its accounts are those of an EVM node. */
export class EVMAPI extends ChainAPI {
  static readonly defaultPath = '/ext/bc/C/avax';
  readonly chain = 'C';

  /** The least that a move must pay for a unit of gas, in wei. */
  async getBaseFee(): Promise<BN> {
    return new BN((await this.read(forms.baseFeeResponse, 'getBaseFee')).baseFee);
  }
}

export class PlatformVMAPI extends ChainAPI {
  static readonly defaultPath = '/ext/bc/P';
  readonly chain = 'P';

  async getStake(addresses: readonly string[]): Promise<{ staked: BN }> {
    const params = { addresses: this.format(addresses) };
    return { staked: new BN((await this.read(forms.stakeResponse, 'getStake', params)).staked) };
  }

  getCurrentValidators() {
    return this.read(forms.validatorsResponse, 'getCurrentValidators');
  }

  getMinStake() {
    return this.read(forms.minStakeResponse, 'getMinStake');
  }

  async getCurrentSupply(): Promise<BN> {
    return new BN((await this.read(forms.supplyResponse, 'getCurrentSupply')).supply);
  }
}

import { bytesToHex } from '@noble/hashes/utils.js';
import type { ZodType } from 'zod';
import { BN } from '../bn';
import { NodeAPI } from '../core';
import { type Chain, formatAddress } from './addresses';
import type { Holdings } from './addressList';
import type { UTXO } from './formats';
import * as schemas from './responses';
import type { AssetDescription } from './types';

/** The common API of a node's three chains. Addresses are hex strings. */
export abstract class ChainAPI extends NodeAPI {
  abstract readonly chain: Chain;
  /**
   * The ids of accepted transactions of this app, by the ids of the outputs that they have spent. A node that
   * lags still lists these outputs.
   */
  readonly spentBy = new Map<string, string>();
  /** The primary asset, and the fee of a transfer. `TavroNetwork` sets both. */
  assetID = '';
  fee = 0n;

  protected async read<Value>(schema: ZodType<Value>, method: string, params?: object) {
    return schemas.parseResponse(schema, await this.callMethod(method, params));
  }

  /** Reads a response that contains outputs. */
  protected async readOutputs<Value>(schema: ZodType<Value>, method: string, params: object) {
    const response = await this.callMethod(method, params);
    const { assetID, fee } = this;
    return schemas.parseResponse(schema, schemas.withoutUselessOutputs(response, assetID, fee));
  }

  protected format(addresses: readonly string[]): string[] {
    return addresses.map((address) => formatAddress(this.chain, this.core.hrp, address));
  }

  /**
   * Returns the outputs of the addresses. With `sourceChain` these are the outputs that were exported from
   * that chain and not yet imported.
   */
  async getUTXOs(addresses: readonly string[], sourceChain?: Chain): Promise<Holdings> {
    const formatted = this.format(addresses);
    const params = { addresses: formatted, sourceChain };
    const { utxos, used } = await this.readOutputs(schemas.utxosResponse, 'getUTXOs', params);
    const isUsed = new Set(used);
    return { utxos, used: addresses.filter((_, i) => isUsed.has(formatted[i] ?? '')) };
  }

  async submitTx(signed: Uint8Array): Promise<string> {
    return (await this.read(schemas.submitResponse, 'submitTx', { tx: bytesToHex(signed) })).txID;
  }

  /** Only a failed transaction has a reason. */
  getTxStatus(txID: string): Promise<{ status: string; reason?: string }> {
    return this.read(schemas.statusResponse, 'getTxStatus', { txID });
  }
}

export class AVMAPI extends ChainAPI {
  static readonly defaultPath = '/ext/bc/X';
  readonly chain = 'X';

  getAssetDescription(assetID: string): Promise<AssetDescription> {
    return this.read(schemas.assetResponse, 'getAssetDescription', { assetID });
  }
}

/** The API for moves to and from the C-Chain. For everything else the C-Chain has an EVM node. */
export class EVMAPI extends ChainAPI {
  static readonly defaultPath = '/ext/bc/C/avax';
  readonly chain = 'C';

  /** Returns the minimum price per unit of gas for a move, in wei. */
  async getBaseFee(): Promise<BN> {
    return new BN((await this.read(schemas.baseFeeResponse, 'getBaseFee')).baseFee);
  }
}

export class PlatformVMAPI extends ChainAPI {
  static readonly defaultPath = '/ext/bc/P';
  readonly chain = 'P';

  /** Returns the outputs of the addresses that are staked. */
  async getStake(addresses: readonly string[]): Promise<UTXO[]> {
    const params = { addresses: this.format(addresses) };
    return (await this.readOutputs(schemas.stakeResponse, 'getStake', params)).utxos;
  }

  getCurrentValidators() {
    return this.read(schemas.validatorsResponse, 'getCurrentValidators');
  }

  getMinStake() {
    return this.read(schemas.minStakeResponse, 'getMinStake');
  }

  async getCurrentSupply(): Promise<BN> {
    return new BN((await this.read(schemas.supplyResponse, 'getCurrentSupply')).supply);
  }
}

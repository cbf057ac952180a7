import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { encode, fixedBytes, list, record, u32 } from './codec';
import { type Output, outputFormat, transferOutput, type UTXO } from './formats';
import type { AssetDescription } from './types';

/** An asset that exists from the start of a chain, with its first owners. */
export class GenesisAsset {
  readonly outputs: Output[] = [];

  constructor(
    readonly assetID: string,
    readonly description: AssetDescription,
  ) {}

  /** Adds an output. `terms` changes its defaults, for example to lock it. */
  allocate(address: string, amount: bigint, terms: Partial<Output> = {}): this {
    this.outputs.push({ ...transferOutput(this.assetID, amount, address), ...terms } as Output);
    return this;
  }
}

const genesisFormat = record({ serial: u32, chainID: fixedBytes(32), outputs: list(outputFormat) });

/** Outputs that no transaction has created. `serial` distinguishes equal allocations on one chain. */
export class GenesisData {
  constructor(
    readonly chainID: string,
    readonly assets: readonly GenesisAsset[],
    readonly serial = 0,
  ) {}

  get utxos(): UTXO[] {
    const { serial, chainID } = this;
    const outputs = this.assets.flatMap((asset) => asset.outputs);
    const txID = bytesToHex(sha256(encode(genesisFormat, { serial, chainID, outputs })));
    return outputs.map((output, index) => ({ txID, index, output }));
  }
}

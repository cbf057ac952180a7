import { BN } from '../bn';
import { GWEI } from '../units';
import { encode } from './codec';
import { CODEC_VERSION, signedFormat, type Transaction, TxKind, transferOutput } from './formats';
import type { TavroNetwork } from './network';

const zeros = (bytes: number) => '00'.repeat(bytes);

/** Returns the fee of a move on the C-Chain with 9 decimals, rounded up as the node does. */
export const costOfGas = (gas: number, price: BN): bigint =>
  (BigInt(gas) * price.value + GWEI.value - 1n) / GWEI.value;

/** Reads the gas prices on one network's C-Chain, in wei, and computes the gas of its operations. */
export class GasHelper {
  constructor(private readonly network: TavroNetwork) {}

  /** Returns a gas price for EVM transactions, with a margin. */
  async getAdjustedGasPrice(): Promise<BN> {
    return this.withMargin(new BN(await this.network.evm.getGasPrice()));
  }

  /** Returns a gas price for moves between the chains, with a margin. */
  async getBaseFeeRecommended(): Promise<BN> {
    return this.withMargin(await this.network.C.getBaseFee());
  }

  /** Returns the node's current minimum price for a move. */
  async getLeastPrice(): Promise<BN> {
    return this.withinLimits(await this.network.C.getBaseFee());
  }

  async estimateTransferGas(from: string, to: string, amount: BN): Promise<number> {
    // With a gas price the node would refuse the whole balance, because nothing of it is left for the fee.
    const call = { from, to, value: amount.value };
    return Number(await this.network.evm.estimateGasLimit(call));
  }

  // Every field has a fixed width, so a transaction of zeros has the size of the real one.

  estimateExportGas(): number {
    const debits = [{ address: zeros(20), amount: 0n, nonce: 0n }];
    const exported = [transferOutput(zeros(32), 0n, zeros(20))];
    return this.gasOf(
      { ...emptyTx, kind: TxKind.C_EXPORT, destination: zeros(32), debits, exported },
      1,
    );
  }

  estimateImportGas(inputCount: number): number {
    const input = { txID: zeros(32), index: 0, assetID: zeros(32), amount: 0n, signerIndexes: [0] };
    const imported = Array(inputCount).fill(input);
    const credits = [{ address: zeros(20), amount: 0n }];
    const tx = { ...emptyTx, kind: TxKind.C_IMPORT, source: zeros(32), imported, credits };
    return this.gasOf(tx, inputCount);
  }

  private gasOf(tx: Transaction, signatures: number): number {
    const { txBytesGas = 0, costPerSignature = 0 } = this.network.parameters.C;
    const credentials = Array(signatures).fill([zeros(65)]);
    const { length } = encode(signedFormat, { version: CODEC_VERSION, tx, credentials });
    return length * txBytesGas + signatures * costPerSignature;
  }

  /** Adds a quarter, because the price can rise before the user confirms. */
  private withMargin(price: BN): BN {
    return this.withinLimits(price.add(price.div(new BN(4))));
  }

  /** Restricts the price of a node to the limits of the network. */
  private withinLimits(price: BN): BN {
    const { minGasPrice = price, maxGasPrice = price } = this.network.parameters.C;
    return BN.min(BN.max(price, minGasPrice), maxGasPrice);
  }
}

const emptyTx = { networkID: 0, chainID: zeros(32), inputs: [], outputs: [], memo: '' };

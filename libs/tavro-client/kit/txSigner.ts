import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { BN } from '../bn';
import { GWEI } from '../units';
import { type Chain, formatID, parseAddress, parseID, parseNodeID } from './addresses';
import {
  DustError,
  FeeRisenError,
  InsufficientFundsError,
  LaggingNodeError,
  NothingToImportError,
} from './errors';
import { costOfGas, GasHelper } from './fees';
import {
  MAX_MEMO_BYTES,
  sortOutputs,
  type Transaction,
  TxKind,
  transferOutput,
  utxoID,
} from './formats';
import type { TavroNetwork } from './network';
import { readUntil, SignedTx } from './signedTx';
import { signTransaction } from './signing';
import {
  chooseCoins,
  chooseImported,
  chooseStake,
  findSharedCoins,
  toInputs,
  union,
} from './spending';
import type { PChainUTXO } from './types';
import { type Coin, stakeableUntil, totalOf, UnixNow, type UTXOSet } from './utxoSet';
import type { TavroWallet } from './wallet';

/** The conditions of an import. */
export interface ImportTerms {
  /** The id of the export for which the import waits. */
  exportID?: string;
  /** The confirmed fee. */
  fee?: BN;
  /** The confirmed amount, which must arrive after the deduction of the fee. */
  amount?: BN;
}

/** The outputs that can be imported, and the chain's fee for their import. */
interface Importable {
  coins: Coin[];
  fee: bigint;
}

interface SigningOptions {
  /** Each new transaction excludes these: the chain executes at most one of them. */
  earlier?: readonly SignedTx[];
  /** The nonce of an export from the C-Chain. */
  nonce?: number;
}

interface ReadingOptions {
  /** The transaction whose outputs must be imported. */
  awaitedTxID?: string;
  priceOnC?: 'getLeastPrice' | 'getBaseFeeRecommended';
}

const ZERO = new BN(0);

/**
 * Builds and signs a wallet's transactions, but does not broadcast them. Amounts have 9 decimals. The outputs
 * are read again for each transaction, since another device may have spent some.
 */
export class TxSigner {
  private readonly network: TavroNetwork;

  constructor(
    private readonly wallet: TavroWallet,
    private readonly options: SigningOptions = {},
  ) {
    this.network = wallet.network;
  }

  async sendAvaxX(to: string, amount: BN, memo = ''): Promise<SignedTx> {
    const payment = this.output(positive(amount), parseAddress('X', this.network.hrp, to));
    const memoBytes = utf8ToBytes(memo);
    if (memoBytes.length > MAX_MEMO_BYTES) {
      throw new Error(`The memo is too long: it can have ${MAX_MEMO_BYTES} bytes.`);
    }
    const { coins, inputs, change, signers } = await this.spend('X', payment.amount);
    const outputs = sortOutputs([payment, ...change]);
    const tx = { ...this.emptyTx('X'), inputs, outputs, memo: bytesToHex(memoBytes) };
    return this.sign('X', { ...tx, kind: TxKind.TRANSFER }, signers, coins);
  }

  exportXChain = (amount: BN, destination: Chain) => this.export('X', amount, destination);
  exportPChain = (amount: BN, destination: Chain) => this.export('P', amount, destination);

  async exportCChain(amount: BN, destination: Chain, fee: BN): Promise<SignedTx> {
    const { nonce } = this.options;
    if (nonce === undefined) throw new Error('An export from the C-Chain needs a nonce');
    const body = this.exportFields(destination, amount);
    await this.checkFee(fee, (gas) => gas.estimateExportGas());
    const balance = await this.network.evm.getBalance(this.wallet.evm.address);
    const debited = amount.add(fee);
    if (debited.mul(GWEI).value > balance) throw new InsufficientFundsError();
    const debits = [{ address: this.accountC, amount: debited.value, nonce: BigInt(nonce) }];
    const tx = { ...this.emptyTx('C'), ...body, kind: TxKind.C_EXPORT, debits };
    return this.sign('C', tx, [this.wallet.receivingAddress('C')]);
  }

  // An import includes the coins that wait between the two chains, as far as they fit into it.

  importX = (source: Chain, terms?: ImportTerms) => this.import('X', source, terms);
  importP = (source: Chain, terms?: ImportTerms) => this.import('P', source, terms);

  async importC(source: Chain, terms: ImportTerms = {}): Promise<SignedTx> {
    const importable = await this.waitForImportable('C', source, terms.exportID);
    const { amount, body, signers } = this.prepareImport('C', source, importable, terms);
    const credits = [{ address: this.accountC, amount }];
    const tx = { ...this.emptyTx('C'), ...body, kind: TxKind.C_IMPORT, credits };
    return this.sign('C', tx, signers, importable.coins);
  }

  /** Returns the amount that an import would add, and its fee with a margin for the price. */
  async getImportable(chain: Chain, source: Chain) {
    const { coins, fee } = await this.readImportable(chain, source, {
      priceOnC: 'getBaseFeeRecommended',
    });
    const exportIDs = coins.map(({ txID }) => formatID(txID));
    return { amount: max(totalOf(coins) - fee, 0n), fee, exportIDs };
  }

  /** Returns whether this app has imported an output of the export. */
  hasImported(chain: Chain, exportID: string): boolean {
    const txID = parseID(exportID);
    return [...this.network[chain].spentBy.keys()].some((id) => id.startsWith(txID));
  }

  /**
   * Must be called before an export to the C-Chain. Otherwise the coins could be stuck between the chains,
   * because the fee of the import has risen.
   */
  checkImportFee(confirmed: BN): Promise<void> {
    return this.checkFee(confirmed, (gas) => gas.estimateImportGas(1));
  }

  /**
   * Signs a delegation, which costs no fee, so that a whole balance can be staked. `utxos` are the outputs
   * that the user has selected. Without them only unlocked coins are staked. An output whose lock has
   * changed since it was shown is omitted.
   */
  async delegate(
    nodeID: string,
    amount: BN,
    start: Date,
    end: Date,
    rewardAddress = this.wallet.getAddressP(),
    utxos?: readonly PChainUTXO[],
  ): Promise<SignedTx> {
    const addresses = [parseAddress('P', this.network.hrp, rewardAddress)];
    const terms = {
      nodeID: parseNodeID(nodeID),
      start: unixSeconds(start),
      end: unixSeconds(end),
      weight: positive(amount),
      rewardOwner: { locktime: 0n, threshold: 1, addresses },
    };
    const shownLocks =
      utxos && new Map(utxos.map(({ id, output }) => [id, output.stakeableLocktime ?? 0]));
    const now = UnixNow();
    const hasShownLock = (coin: Coin) => {
      const shownLock = shownLocks ? shownLocks.get(utxoID(coin)) : 0;
      if (shownLock === undefined) return false;
      const expectedLock = shownLock > now ? BigInt(shownLock) : 0n;
      return stakeableUntil(coin.output, now) === expectedLock;
    };
    const listed = await this.readUnspent('P', (utxos) => utxos.stakeable(now));
    const shared = findSharedCoins(this.options.earlier, listed);
    const stakeable = union(shared, listed).filter(hasShownLock);
    const own = this.wallet.changeAddress('P');
    const { coins, staked, change } = chooseStake(stakeable, terms.weight, own, now, shared);
    const { inputs, signers } = this.toInputs('P', coins);
    const tx = { ...this.emptyTx('P'), ...terms, inputs, outputs: change, staked };
    return this.sign('P', { ...tx, kind: TxKind.DELEGATION }, signers, coins);
  }

  /** Throws if the C-Chain's current fee exceeds the confirmed one. */
  private async checkFee(confirmed: BN, estimate: (gas: GasHelper) => number): Promise<void> {
    const gas = new GasHelper(this.network);
    const fee = costOfGas(estimate(gas), await gas.getLeastPrice());
    if (fee > confirmed.value) throw new FeeRisenError();
  }

  private async export(chain: 'X' | 'P', amount: BN, destination: Chain): Promise<SignedTx> {
    const body = this.exportFields(destination, amount);
    const { coins, inputs, change, signers } = await this.spend(chain, amount.value);
    const tx = { ...this.emptyTx(chain), ...body, kind: TxKind.EXPORT, inputs, outputs: change };
    return this.sign(chain, tx, signers, coins);
  }

  private async import(
    chain: 'X' | 'P',
    source: Chain,
    terms: ImportTerms = {},
  ): Promise<SignedTx> {
    // The address must be read before the scan, which moves on from the address that the export has used.
    const owner = this.wallet.receivingAddress(chain);
    const importable = await this.waitForImportable(chain, source, terms.exportID);
    const { amount, body, signers } = this.prepareImport(chain, source, importable, terms);
    const outputs = [this.output(amount, owner)];
    const tx = { ...this.emptyTx(chain), ...body, kind: TxKind.IMPORT, outputs };
    return this.sign(chain, tx, signers, importable.coins);
  }

  /**
   * Reads the outputs to import, and waits for those of the given export: the destination's node can lag some
   * blocks behind the node that has accepted the export.
   */
  private async waitForImportable(chain: Chain, source: Chain, exportID?: string) {
    if (!exportID) return this.readImportable(chain, source);
    const txID = parseID(exportID);
    const isListed = ({ coins }: { coins: Coin[] }) => coins.some((coin) => coin.txID === txID);
    const found = await readUntil(
      () => this.readImportable(chain, source, { awaitedTxID: txID }),
      isListed,
    );
    if (!isListed(found)) throw new LaggingNodeError();
    return found;
  }

  /** Reads the outputs to import. `priceOnC` is the price with which the C-Chain's fee is calculated. */
  private async readImportable(
    chain: Chain,
    source: Chain,
    { awaitedTxID, priceOnC = 'getLeastPrice' }: ReadingOptions = {},
  ): Promise<Importable> {
    const readWaiting = async () => {
      const waiting = (await this.wallet.readWaiting(chain, source)).spendable();
      return waiting.filter((coin) => !this.isSpent(chain, coin));
    };
    if (chain !== 'C') {
      const coins = chooseImported(await readWaiting(), awaitedTxID);
      return { coins, fee: this.network.txFee(chain) };
    }
    const gas = new GasHelper(this.network);
    const [waiting, price] = await Promise.all([readWaiting(), gas[priceOnC]()]);
    const costOf = (inputs: number) => costOfGas(gas.estimateImportGas(inputs), price);
    // Anybody can export dust to this wallet that costs more to import than it is worth.
    const costOfInput = costOf(2) - costOf(1);
    const worthwhile = waiting.filter(({ output }) => output.amount > costOfInput);
    const coins = chooseImported(worthwhile, awaitedTxID);
    return { coins, fee: costOf(coins.length) };
  }

  private exportFields(destination: Chain, amount: BN) {
    const exported = [this.output(positive(amount), this.wallet.receivingAddress(destination))];
    return { destination: this.network.chainID(destination), exported };
  }

  /**
   * Returns the inputs of an import, and the amount that remains after the fee. The fee may be higher
   * than the confirmed one if more outputs have arrived since. But for each output it may not exceed the
   * confirmed fee, and the confirmed amount must still arrive.
   */
  private prepareImport(
    chain: Chain,
    source: Chain,
    importable: Importable,
    confirmed: ImportTerms,
  ) {
    const { coins } = importable;
    if (coins.length === 0) throw new NothingToImportError();
    const { fee = ZERO, amount: expected = ZERO } = confirmed;
    const total = totalOf(coins);
    const amount = total - max(fee.value, importable.fee);
    const highestFee = fee.value * BigInt(coins.length);
    if (confirmed.fee && importable.fee > highestFee) throw new FeeRisenError();
    if (amount < expected.value) {
      const areCoinsMissing = total - fee.value < expected.value;
      throw areCoinsMissing ? new LaggingNodeError() : new FeeRisenError();
    }
    if (amount <= 0n) throw new DustError();
    const { inputs, signers } = this.toInputs(chain, coins);
    return { amount, body: { source: this.network.chainID(source), imported: inputs }, signers };
  }

  /** Returns inputs and change for the amount and the chain's fee. */
  private async spend(chain: 'X' | 'P', amount: bigint) {
    const spendable = await this.readUnspent(chain, (utxos) => utxos.spendable());
    const needed = amount + this.network.txFee(chain);
    const own = this.wallet.changeAddress(chain);
    const shared = findSharedCoins(this.options.earlier, spendable);
    const { coins, change } = chooseCoins(spendable, needed, own, shared);
    return { ...this.toInputs(chain, coins), coins, change };
  }

  /**
   * Reads the wallet's coins, and waits for a node that still lists spent ones. With the same coins, a second
   * payment would get the id of the first one, and be reported as sent.
   */
  private async readUnspent(chain: 'X' | 'P', select: (utxos: UTXOSet) => Coin[]): Promise<Coin[]> {
    const read = async () => select(await this.wallet.updateUtxos(chain));
    const isUpToDate = (coins: Coin[]) => !coins.some((coin) => this.isSpent(chain, coin));
    const coins = await readUntil(read, isUpToDate);
    if (!isUpToDate(coins)) throw new LaggingNodeError();
    return coins;
  }

  private isSpent(chain: Chain, coin: Coin): boolean {
    return this.network[chain].spentBy.has(utxoID(coin));
  }

  private toInputs(chain: Chain, coins: Coin[]) {
    return toInputs(coins, new Set(this.wallet.addresses(chain)));
  }

  private output(amount: bigint, owner: string) {
    return transferOutput(this.network.assetID, amount, owner);
  }

  private get accountC(): string {
    return this.wallet.evm.address.slice(2).toLowerCase();
  }

  private emptyTx(chain: Chain) {
    const { networkID } = this.network;
    return { networkID, chainID: this.network.chainID(chain), inputs: [], outputs: [], memo: '' };
  }

  private sign(
    chain: Chain,
    tx: Transaction,
    signers: string[],
    coins: readonly Coin[] = [],
  ): SignedTx {
    const bytes = signTransaction(tx, signers, this.wallet.privateKeyOf);
    return new SignedTx(this.network[chain], bytes, coins);
  }
}

function positive({ value }: BN): bigint {
  if (value <= 0n) throw new Error('The amount must be more than zero');
  return value;
}

const max = (a: bigint, b: bigint) => (a > b ? a : b);
const unixSeconds = (date: Date) => BigInt(Math.floor(date.getTime() / 1000));

import { EvmWallet } from '@libs/evm/evmWallet';
import { secp256k1 } from '@noble/curves/secp256k1.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import { BN } from '../bn';
import { addressOfPublicKey, type Chain, formatAddress } from './addresses';
import type { AddressList } from './addressList';
import { getNetwork } from './network';
import { totalOf, UTXOSet } from './utxoSet';

/** The keys of a wallet. */
export interface KeyRing {
  /** The addresses for receiving on the X-Chain. */
  external: AddressList;
  /** The addresses for change on the X-Chain. */
  change: AddressList;
  /** The addresses on the P-Chain. */
  platform: AddressList;
  evmKey: Uint8Array;
  privateKeyOf(address: string): Uint8Array | undefined;
}

/** The balance has 9 decimals on X and P, and 18 on C. */
export interface TavroBalance {
  X: { unlocked: BN; locked: BN };
  P: { unlocked: BN; locked: BN };
  C: BN;
}

/**
 * The addresses and balances on the three chains. Creating a wallet sends no requests. `TxSigner` creates its
 * transactions.
 */
export class TavroWallet {
  readonly network = getNetwork();
  /** Signs messages and EVM transactions on the C-Chain. */
  readonly evm: EvmWallet;
  /** The owner of outputs that wait for their import on the C-Chain. */
  private readonly importAddressC: string;
  /** This field is truly private, so that a wallet that is logged by mistake does not show the keys. */
  readonly #keys: KeyRing;
  private readonly utxos = { X: new UTXOSet(), P: new UTXOSet() };
  private balanceC = new BN(0);
  /**
   * Readings are numbered in the order in which they start. These are the numbers of the last started
   * reading, and of the newest finished reading of each chain.
   */
  private readonly readings = { started: 0, X: 0, P: 0, C: 0 };

  constructor(keys: KeyRing) {
    this.#keys = keys;
    this.evm = new EvmWallet(bytesToHex(keys.evmKey), this.network.evm);
    this.importAddressC = addressOfPublicKey(
      secp256k1.Point.fromBytes(this.evm.publicKey).toBytes(true),
    );
  }

  /**
   * Identifies the wallet. Neither the C-Chain address nor the first address for receiving does: a phrase and its
   * first private key can share both. But the private key has no other address for change.
   */
  get id(): string {
    const { external, change } = this.#keys;
    return `${external.all[0]} ${change.all[0]}`;
  }

  getEvmPrivateKeyHex = (): string => bytesToHex(this.#keys.evmKey);

  getAddressX = (): string => this.format('X', this.receivingAddress('X'));
  getAddressP = (): string => this.format('P', this.receivingAddress('P'));
  getAddressC = (): string => this.evm.address;
  getEvmAddressBech = (): string => this.format('C', this.importAddressC);

  getExternalAddressesXSync = (): string[] => this.formatAll('X', this.#keys.external.all);
  getAllAddressesXSync = (): string[] => this.formatAll('X', this.addresses('X'));
  getAllAddressesPSync = (): string[] => this.formatAll('P', this.addresses('P'));

  /** Returns the addresses, including those that have been used since the last scan. */
  async getAllAddressesP(): Promise<string[]> {
    await this.updateUtxosP();
    return this.getAllAddressesPSync();
  }

  updateUtxosX = (): Promise<UTXOSet> => this.updateUtxos('X');
  updateUtxosP = (): Promise<UTXOSet> => this.updateUtxos('P');
  getUtxosP = (): UTXOSet => this.utxos.P;

  async updateAvaxBalanceC(): Promise<BN> {
    const isNewest = this.startReading('C');
    const balance = new BN(await this.network.evm.getBalance(this.evm.address));
    if (isNewest()) this.balanceC = balance;
    return balance;
  }

  /** Returns the balances as they were at the last updates. */
  getAvaxBalance(): TavroBalance {
    return { X: this.utxos.X.balance, P: this.utxos.P.balance, C: this.balanceC };
  }

  async getStake(): Promise<{ staked: BN }> {
    // Only a scan finds the addresses that hold stakes.
    if (this.readings.P === 0) await this.updateUtxosP();
    const utxos = await this.network.P.getStake(this.addresses('P'));
    // A stake with several owners does not count, because each of them can take it back.
    const own = new UTXOSet(this.network.assetID, utxos).stakeable();
    return { staked: new BN(totalOf(own)) };
  }

  // These members are for `TxSigner`. Their addresses are hex strings.

  receivingAddress(chain: Chain): string {
    if (chain === 'C') return this.importAddressC;
    return this.#keys[chain === 'X' ? 'external' : 'platform'].current;
  }

  changeAddress(chain: 'X' | 'P'): string {
    return this.#keys[chain === 'X' ? 'change' : 'platform'].current;
  }

  addresses(chain: Chain): string[] {
    if (chain === 'C') return [this.importAddressC];
    return this.listsOf(chain).flatMap((list) => list.all);
  }

  privateKeyOf = (address: string): Uint8Array => {
    const key =
      address === this.importAddressC ? this.#keys.evmKey : this.#keys.privateKeyOf(address);
    if (!key) throw new Error('The wallet has no key for this address');
    return key;
  };

  async updateUtxos(chain: 'X' | 'P'): Promise<UTXOSet> {
    const isNewest = this.startReading(chain);
    const utxos = await this.scan(chain);
    if (isNewest()) this.utxos[chain] = utxos;
    return utxos;
  }

  /** Returns the outputs that were exported from `source` and are not yet imported on `chain`. */
  async readWaiting(chain: Chain, source: Chain): Promise<UTXOSet> {
    if (chain !== 'C') return this.scan(chain, source);
    const { utxos } = await this.network.C.getUTXOs([this.importAddressC], source);
    return new UTXOSet(this.network.assetID, utxos);
  }

  private async scan(chain: 'X' | 'P', source?: Chain): Promise<UTXOSet> {
    const read = (addresses: string[]) => this.network[chain].getUTXOs(addresses, source);
    const found = await Promise.all(this.listsOf(chain).map((list) => list.scan(read)));
    return new UTXOSet(this.network.assetID, found.flat(), this.network.txFee(chain));
  }

  private listsOf(chain: 'X' | 'P'): AddressList[] {
    const { external, change, platform } = this.#keys;
    // In the wallet of a single key both are the same list.
    return chain === 'X' ? [...new Set([external, change])] : [platform];
  }

  /**
   * Returns a function to call when this reading has finished. It tells whether the result is newer than all
   * others so far: an earlier reading that ends later must not restore spent outputs.
   */
  private startReading(chain: Chain): () => boolean {
    const serial = ++this.readings.started;
    return () => {
      this.readings[chain] = Math.max(this.readings[chain], serial);
      return this.readings[chain] === serial;
    };
  }

  private format(chain: Chain, address: string): string {
    return formatAddress(chain, this.network.hrp, address);
  }

  private formatAll(chain: Chain, addresses: string[]): string[] {
    return addresses.map((address) => this.format(chain, address));
  }
}

import { toQuantity } from '@libs/evm/evmNode';
import { type Chain, parseID } from '@libs/tavro-client/kit/addresses';
import { decode } from '@libs/tavro-client/kit/codec';
import { CODEC_VERSION, signedFormat } from '@libs/tavro-client/kit/formats';
import { digestOf, recoverSigner, txIDOf } from '@libs/tavro-client/kit/signing';
import { keccak_256 } from '@noble/hashes/sha3.js';
import { bytesToHex } from '@noble/hashes/utils.js';
import type { Clock } from '../clock';
import type { Anvil, Anvils } from '../evm/anvil';
import { type Entry, Ledger } from './ledger';
import { NodeView } from './nodeView';
import {
  BASE_FEE_WEI,
  check,
  GAS_PER_SIGNATURE,
  NETWORKS,
  NodeRefusal,
  SpentRefusal,
  type TavroName,
  WEI_PER_UNIT,
} from './parameters';
import { createPastTransactions, initialCChainBalances } from './pastTransactions';
import { withAllLists } from './rules';

/**
 * What can go wrong when a transaction is submitted. With `slow` its first status is "Processing". With
 * `copyRefused` it is delivered twice, and only the refusal of the second copy is returned. With
 * `dropped` and `forgotten` the node accepts the transaction and then drops it. Its status is then
 * "Dropped" or "Unknown".
 */
export type SubmitFault =
  'refused' | 'requestLost' | 'responseLost' | 'copyRefused' | 'slow' | 'dropped' | 'forgotten';

/** The three chains of a network. The ledger and the C-Chain's node are created at their first use. */
export class TavroNetwork {
  /** The status of each transaction, by its chain and id. */
  readonly statuses = new Map<string, { status: string; reason?: string }>();
  /** The faults of the next transactions that are submitted to a chain. Each affects one transaction. */
  readonly submitFaults: Record<Chain, SubmitFault[]> = { X: [], P: [], C: [] };
  /** The ids of the transactions whose next reported status is "Processing". */
  readonly processing = new Set<string>();
  /** For each chain, how many of the newest transactions its node has not read yet. */
  readonly blocksBehind: Record<Chain, number> = { X: 0, P: 0, C: 0 };
  /** If set, the node reports this status for every transaction. */
  reportedStatus?: { status: string; reason?: string };
  /** The base fee of moves to and from the C-Chain, in wei for a unit of gas. */
  baseFee = BASE_FEE_WEI;
  private cachedLedger?: Ledger;
  private readonly createdAt: number;
  private queue: Promise<unknown> = Promise.resolve();

  constructor(
    readonly name: TavroName,
    private readonly clock: Clock,
    private readonly anvils: Anvils,
  ) {
    this.createdAt = this.now;
  }

  get parameters() {
    return NETWORKS[this.name];
  }

  /** The current time in Unix seconds. */
  get now(): number {
    return Math.floor(this.clock.now() / 1000);
  }

  get ledger(): Ledger {
    this.cachedLedger ??= createPastTransactions(new Ledger(this.parameters), this.createdAt);
    this.cachedLedger.endDelegations(this.now);
    return this.cachedLedger;
  }

  viewOf(chain: Chain): NodeView {
    return new NodeView(this.ledger, chain, this.blocksBehind[chain]);
  }

  cChain(): Promise<Anvil> {
    return this.anvils.node(`${this.name}-c`, {
      chainId: this.parameters.evmChainID,
      baseFee: BASE_FEE_WEI,
      async prepare(node) {
        for (const [address, wei] of initialCChainBalances()) {
          await node.call('anvil_setBalance', address, toQuantity(wei));
        }
        await node.giveUnusedNonces(initialCChainBalances().map(([address]) => address));
      },
    });
  }

  /**
   * Runs one task after the other. A move changes a C-Chain account in steps that must not be
   * interrupted.
   */
  enqueue<Result>(task: () => Promise<Result>): Promise<Result> {
    const result = this.queue.then(task);
    this.queue = result.catch(() => {});
    return result;
  }

  /** Executes a transaction unless it was accepted before, and returns its id. */
  submit(chain: Chain, bytes: Uint8Array): Promise<string> {
    const txID = txIDOf(bytes);
    const key = `${chain} ${txID}`;
    return this.enqueue(async () => {
      const known = this.statuses.get(key);
      if (known && !known.reason) return txID;
      try {
        await this.execute(chain, parseID(txID), bytes);
      } catch (error) {
        if (error instanceof NodeRefusal) {
          this.statuses.set(key, { status: 'Dropped', reason: error.message });
        }
        // An outdated node accepts transactions that the other nodes then refuse.
        if (error instanceof SpentRefusal && this.outdatedNodeAccepts(chain, bytes)) return txID;
        throw error;
      }
      this.statuses.set(key, { status: chain === 'P' ? 'Committed' : 'Accepted' });
      return txID;
    });
  }

  /**
   * Drops a transaction, and returns its id as if it was accepted. It can be submitted again. If
   * `isReported`, its status is then "Dropped", and otherwise "Unknown".
   */
  drop(chain: Chain, bytes: Uint8Array, isReported: boolean): string {
    const txID = txIDOf(bytes);
    const key = `${chain} ${txID}`;
    const known = this.statuses.get(key);
    const isAccepted = known && !known.reason;
    const reason = 'It has waited too long.';
    if (isReported && !isAccepted) this.statuses.set(key, { status: 'Dropped', reason });
    return txID;
  }

  private outdatedNodeAccepts(chain: Chain, bytes: Uint8Array): boolean {
    if (this.blocksBehind[chain] === 0) return false;
    const { tx } = decode(signedFormat, bytes);
    try {
      this.viewOf(chain).checkInputs(tx, this.ledger.peerOf(tx, chain));
      return true;
    } catch {
      return false;
    }
  }

  private async execute(chain: Chain, txID: string, bytes: Uint8Array): Promise<void> {
    const { version, tx, credentials } = readOrRefuse(() => decode(signedFormat, bytes));
    check(version === CODEC_VERSION, 'Unknown version of the format.');
    const entry = this.ledger.review(chain, txID, tx, this.now);
    this.viewOf(chain).checkInputs(tx, entry.peer);
    checkSignatures(entry, credentials);
    if (chain === 'C') {
      const gas = bytes.length + GAS_PER_SIGNATURE * credentials.flat().length;
      check(entry.fee * WEI_PER_UNIT >= BigInt(gas) * this.baseFee, 'The fee is too low.');
      await changeAccounts(await this.cChain(), entry);
    }
    this.ledger.commit(entry);
  }
}

function readOrRefuse<Value>(read: () => Value): Value {
  try {
    return read();
  } catch (error) {
    throw new NodeRefusal(`The transaction cannot be read: ${(error as Error).message}`);
  }
}

function checkSignatures({ tx, signers }: Entry, credentials: string[][]): void {
  const digest = digestOf(tx);
  const recovered = new Map(
    [...new Set(credentials.flat())].map((hex) => [
      hex,
      readOrRefuse(() => recoverSigner(digest, hex)),
    ]),
  );
  const found = credentials.map((signatures, position) =>
    signatures.map((hex) => {
      const { address, publicKey = new Uint8Array() } = recovered.get(hex) ?? {};
      // The credentials of the inputs come first. Those of the debits belong to EVM accounts.
      if (position < signers.length) return address;
      return bytesToHex(keccak_256(publicKey.subarray(1)).subarray(-20));
    }),
  );
  const required = [...signers, ...withAllLists(tx).debits.map(({ address }) => [address])];
  check(JSON.stringify(found) === JSON.stringify(required), 'A signature is wrong or missing.');
}

/**
 * Changes the balances and nonces of the C-Chain accounts that an export debits or an import credits. Each move
 * has a block of its own, which also executes the pending payments.
 */
async function changeAccounts(node: Anvil, { tx }: Entry): Promise<void> {
  await node.call('anvil_mine');
  const { debits, credits } = withAllLists(tx);
  const read = async (method: string, address: string) =>
    BigInt(await node.call(method, `0x${address}`, 'latest'));
  const set = (method: string, address: string, value: bigint) =>
    node.call(method, `0x${address}`, toQuantity(value));

  for (const { address, amount, nonce } of debits) {
    const remaining = (await read('eth_getBalance', address)) - amount * WEI_PER_UNIT;
    check(nonce === (await read('eth_getTransactionCount', address)), 'The nonce is wrong.');
    check(remaining >= 0n, 'Insufficient funds.');
    await set('anvil_setBalance', address, remaining);
    await set('anvil_setNonce', address, nonce + 1n);
  }
  for (const { address, amount } of credits) {
    const balance = await read('eth_getBalance', address);
    await set('anvil_setBalance', address, balance + amount * WEI_PER_UNIT);
  }
}

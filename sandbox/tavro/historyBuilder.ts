/*
 * Fills a ledger with past transactions by choosing coins, addresses and change from what the
 * ledger holds at that moment. Each transaction passes the ledger's review before it is committed,
 * and its outputs are then available to the next. Accounts therefore need coins before they can
 * spend. Call `daysAgo` first and go from the oldest day to the newest, because the ledger keeps
 * its entries in the order in which they arrive.
 */
import type { Chain } from '@libs/tavro-client/kit/addresses';
import {
  sortOutputs,
  type Transaction,
  TxKind,
  transferOutput,
} from '@libs/tavro-client/kit/formats';
import { digestOf } from '@libs/tavro-client/kit/signing';
import { chooseCoins, chooseStake, toInputs } from '@libs/tavro-client/kit/spending';
import { UTXOSet } from '@libs/tavro-client/kit/utxoSet';
import { bytesToHex } from '@noble/hashes/utils.js';
import type { Ledger } from './ledger';
import { DAY_S, TX_FEE } from './parameters';

/** The addresses of an account, in hexadecimal. Only the EVM address begins with "0x". */
export interface Account {
  /**
   * The functions must give the same address for the same index, because they are called again for
   * every transaction. Addresses from `change` receive the change on the X-Chain.
   */
  external(index: number): string;
  change(index: number): string;
  /** The address that owns what is exported to the C-Chain, until it is imported there. */
  importAddress: string;
  evmAddress: string;
}

/** No account has used more addresses than this. */
const ADDRESS_COUNT = 12;
const MINUTE_S = 60;

/** Adds past transactions to a ledger. They follow its rules, but have no signatures. */
export class HistoryBuilder {
  /**
   * Unix seconds. `daysAgo(3)` sets it to 3 days and 411 minutes before now, as 3 * 137 = 411. The
   * extra part stays below 10 hours, so whole days keep their order.
   */
  private time = 0;

  constructor(
    private readonly ledger: Ledger,
    private readonly now: number,
  ) {}

  /** Sets the time of the next transactions. */
  daysAgo(days: number): this {
    // The time of day varies between the transactions.
    this.time = this.now - days * DAY_S - ((days * 137) % 600) * MINUTE_S;
    // Pays back the stakes that are over by then, so that the next transactions can spend them and
    // their rewards.
    this.ledger.endDelegations(this.time);
    return this;
  }

  send(from: Account, to: Account, amount: bigint, memo = ''): void {
    const { inputs, change } = this.coverWithFee(from, 'X', amount);
    // The payment and the change are made separately, so they have to be sorted together.
    const outputs = sortOutputs([
      this.output(amount, this.unusedAddress(to.external, 'X')),
      ...change,
    ]);
    const tx = {
      ...this.emptyTransaction('X'),
      inputs,
      outputs,
      memo: Buffer.from(memo).toString('hex'),
    };
    this.accept('X', { ...tx, kind: TxKind.TRANSFER });
  }

  /**
   * Moves coins to another chain, where `amount` arrives. The export and the import each pay the
   * X-Chain's fee, also on the C-Chain.
   */
  move(account: Account, source: Chain, destination: Chain, amount: bigint): void {
    const { chainIDs } = this.ledger.parameters;
    const address = account.evmAddress.slice(2).toLowerCase();
    // Chosen once for both transactions. Accepting the export marks the address as used, so a
    // second search would give another one.
    const owner =
      destination === 'C'
        ? account.importAddress
        : this.unusedAddress(account.external, destination);
    // The import pays its fee out of what arrives. The source thus loses `amount` and two fees,
    // this output holds `amount` and one fee, and `amount` remains.
    const exported = [this.output(amount + TX_FEE, owner)];
    const exportFields = {
      ...this.emptyTransaction(source),
      destination: chainIDs[destination],
      exported,
    };
    if (source === 'C') {
      const debits = [{ address, amount: amount + 2n * TX_FEE, nonce: 0n }];
      this.accept(source, { ...exportFields, kind: TxKind.C_EXPORT, debits });
    } else {
      const { inputs, change } = this.coverWithFee(account, source, amount + TX_FEE);
      this.accept(source, { ...exportFields, kind: TxKind.EXPORT, inputs, outputs: change });
    }

    // This has to follow the export, which puts its output into the pool that is read here.
    const { coins, addresses } = this.holdings(account, destination, source);
    // Takes all coins that wait for import from this source. On the X-Chain and the P-Chain they
    // must add up to `amount` and one fee, or the review refuses the import.
    const imported = toInputs(coins, addresses).inputs;
    const importFields = {
      ...this.emptyTransaction(destination),
      source: chainIDs[source],
      imported,
    };
    this.accept(
      destination,
      destination === 'C'
        ? { ...importFields, kind: TxKind.C_IMPORT, credits: [{ address, amount }] }
        : { ...importFields, kind: TxKind.IMPORT, outputs: [this.output(amount, owner)] },
    );
  }

  delegate(account: Account, nodeID: string, weight: bigint, days: number): void {
    const { coins, addresses } = this.holdings(account, 'P');
    const address = this.unusedAddress(account.external, 'P');
    // Covers the weight without a fee, since the ledger expects the sums of a delegation to match
    // exactly.
    const stake = chooseStake(coins, weight, address, this.time);
    // Staking begins five minutes after the transaction, and `days` counts from there.
    const start = BigInt(this.time + 5 * MINUTE_S);
    this.accept('P', {
      ...this.emptyTransaction('P'),
      kind: TxKind.DELEGATION,
      nodeID,
      weight,
      start,
      end: start + BigInt(days * DAY_S),
      inputs: toInputs(stake.coins, addresses).inputs,
      outputs: stake.change,
      staked: stake.staked,
      rewardOwner: { locktime: 0n, threshold: 1, addresses: [address] },
    });
  }

  private coverWithFee(account: Account, chain: Chain, amount: bigint) {
    const { coins, addresses } = this.holdings(account, chain);
    // Off the X-Chain, change goes to the external addresses.
    const changeAddress = this.unusedAddress(
      chain === 'X' ? account.change : account.external,
      chain,
    );
    // Adds the fee of this transaction alone. `move` therefore adds the import's fee to the amount
    // that it passes.
    const chosen = chooseCoins(coins, amount + TX_FEE, changeAddress);
    return { inputs: toInputs(chosen.coins, addresses).inputs, change: chosen.change };
  }

  private holdings(account: Account, chain: Chain, source?: Chain) {
    const addresses = [
      account.importAddress,
      ...firstAddresses(account.external),
      ...firstAddresses(account.change),
    ];
    // With `source`, these are the outputs exported from there and not yet imported.
    const utxos = this.ledger.ownedBy(addresses, chain, source);
    const coins = new UTXOSet(this.ledger.parameters.assetID, utxos).spendable(this.time);
    return { coins, addresses: new Set(addresses) };
  }

  /** Returns the first unused address. An account with a single address uses that again. */
  private unusedAddress(addressAt: Account['external'], chain: Chain): string {
    // The first address is also the fallback once all that are searched have been used.
    return (
      firstAddresses(addressAt).find((address) => !this.ledger.used[chain].has(address)) ??
      addressAt(0)
    );
  }

  private output(amount: bigint, owner: string) {
    return transferOutput(this.ledger.parameters.assetID, amount, owner);
  }

  private emptyTransaction(chain: Chain) {
    const { networkID, chainIDs } = this.ledger.parameters;
    // The empty lists are defaults, so callers must spread this before their own fields.
    return { networkID, chainID: chainIDs[chain], inputs: [], outputs: [], memo: '' };
  }

  private accept(chain: Chain, tx: Transaction): void {
    // The ID is the digest of the unsigned transaction. The clock moves on by a second, so that
    // transactions of the same day have different times. A refusal throws before anything is
    // committed.
    this.ledger.commit(this.ledger.review(chain, bytesToHex(digestOf(tx)), tx, this.time++));
  }
}

const firstAddresses = (addressAt: Account['external']) =>
  Array.from({ length: ADDRESS_COUNT }, (_, index) => addressAt(index));

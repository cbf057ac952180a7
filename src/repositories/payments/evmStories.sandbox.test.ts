import { EvmNode } from '@libs/evm/evmNode';
import { EvmWallet } from '@libs/evm/evmWallet';
import { BN } from '@libs/tavro-client/bn';
import { Transaction } from 'ethers';
import { afterEach, expect, test, vi } from 'vitest';
import { ETokenType } from '@/types/enums';
import { TransactionRepository } from '../evm/transactionRepository';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { outcomeOf } from './outcomeForTests';
import { noteThatUserHasLeft } from './payOnce';

// These are random stories about a user who makes payments while the network has an ordinary fault. The network is
// simulated, and its time passes only during requests and pauses. So a block can come between any two requests of the
// wallet, which seldom happens with the sandbox's nodes.

vi.mock('../keychain/askForPin');
vi.setConfig({ testTimeout: 60_000 });

const STORIES_PER_FAULT = 80;
const BLOCK_TIME = 1000;

const faults = ['a bad connection', 'busy nodes', 'lagging nodes', 'dropped transactions'] as const;
type Fault = (typeof faults)[number];

/** Returns a function like `Math.random` that returns the same numbers for the same seed. */
function randomFrom(seed: number): () => number {
  let state = seed * 1_000_003;
  return () => {
    state = (state * 48_271) % 0x7fffffff;
    return state / 0x7fffffff;
  };
}

/** Simulates a network that has only one user. */
class Network {
  private readonly blocks: Transaction[][] = [];
  private pending: Transaction[] = [];
  private readonly delayed: string[] = [];
  private readonly dropped = new Set<unknown>();
  private untilNextBlock = BLOCK_TIME;
  /** Some nodes know a transaction only once it is mined. */
  private readonly hidesPending: boolean;

  constructor(
    private readonly random: () => number,
    public fault?: Fault,
  ) {
    this.hidesPending = random() < 0.5;
  }

  private happens(fault: Fault): boolean {
    return fault === this.fault && this.random() < 0.5;
  }

  countPayments(to: string): number {
    return this.blocks.flat().filter((transaction) => transaction.to === to).length;
  }

  isPending(to: string): boolean {
    return this.pending.some((transaction) => transaction.to === to);
  }

  hasLost(to: string): boolean {
    return this.dropped.has(to) && !this.isPending(to) && this.countPayments(to) === 0;
  }

  pass(milliseconds: number): void {
    this.untilNextBlock -= milliseconds;
    for (; this.untilNextBlock <= 0; this.untilNextBlock += BLOCK_TIME) this.mine();
  }

  private mine(): void {
    for (const raw of this.delayed) if (this.random() < 0.1) this.accept(raw);
    if (this.happens('dropped transactions')) this.dropped.add(this.pending.shift()?.to);
    const block: Transaction[] = [];
    this.blocks.push(block);
    const findNext = () => this.pending.find(({ nonce }) => nonce === this.blocks.flat().length);
    for (let next = findNext(); next; next = findNext()) block.push(next);
    this.pending = this.pending.filter((transaction) => !block.includes(transaction));
  }

  private accept(raw: string): object {
    const { nonce } = Transaction.from(raw);
    const isUsed =
      nonce < this.blocks.flat().length || this.pending.some((other) => other.nonce === nonce);
    if (isUsed) return { error: { code: -32000, message: 'nonce too low' } };
    this.pending.push(Transaction.from(raw));
    return { result: Transaction.from(raw).hash };
  }

  /** Responds to a request like `fetch`. */
  async respond(body: string): Promise<Response> {
    this.pass(300 * this.random());
    const { method, params } = JSON.parse(body);
    if (this.happens('busy nodes')) return new Response('', { status: 503 });
    if (method !== 'eth_sendRawTransaction') {
      return Response.json({ result: this.read(method, params) });
    }
    const [raw] = params;
    if (this.happens('a bad connection')) {
      const kind = ['lost', 'delayed', 'response lost', 'sent twice'][
        Math.floor(4 * this.random())
      ];
      if (kind === 'delayed') this.delayed.push(raw);
      if (kind === 'response lost' || kind === 'sent twice') this.accept(raw);
      if (kind !== 'sent twice') throw new TypeError('Failed to fetch');
      this.pass(BLOCK_TIME * this.random());
    }
    return Response.json(this.accept(raw));
  }

  private read(method: string, [parameter, block]: string[]): unknown {
    const isLagging = this.happens('lagging nodes');
    const height = this.blocks.length - (isLagging ? 2 : 0);
    const minedUntil = (end: number) => this.blocks.slice(0, Math.max(0, end)).flat();
    const mined = minedUntil(height);
    const known = isLagging || this.hidesPending ? mined : [...mined, ...this.pending];
    const isRequested = ({ hash }: Transaction) => hash === parameter;
    switch (method) {
      case 'eth_chainId':
        return '0x1';
      case 'eth_getBalance':
        return '0xffffffffffffffff';
      case 'eth_call':
        return '0x';
      case 'eth_getBlockByNumber':
        return {};
      case 'eth_blockNumber':
        return toHex(height);
      case 'eth_getTransactionCount':
        if (block === 'pending') return toHex(known.length);
        return toHex(minedUntil(block === 'latest' ? height : Number(block)).length);
      case 'eth_getTransactionReceipt':
        return mined.some(isRequested) ? { status: '0x1' } : null;
      case 'eth_getTransactionByHash':
        return known.some(isRequested) ? {} : null;
    }
    throw new Error(`The simulated network does not support ${method}`);
  }
}

const toHex = (value: number) => `0x${value.toString(16)}`;

/** Opens a new account, because the wallet remembers the payments of each one. */
function openWallet(): TransactionRepository {
  const repository = new TransactionRepository();
  const key = crypto.randomUUID().replaceAll('-', '').repeat(2);
  repository.setWallet(new EvmWallet(key, new EvmNode('https://node.example', 1)));
  const account = { currentAuth: { actor: '', permission: '', keys: ['a key'] } };
  repository.setStore({ getState: () => ({ account }), dispatch() {} });
  return repository;
}

/** Each payment has its own recipient. Some are requested by a site. */
function createPayment(wallet: TransactionRepository, to: string, isForSite: boolean) {
  const gas = { gasPrice: new BN(10), gasLimit: 21_000 };
  const coin = { tokenType: ETokenType.Native, precision: 18, amount: '1' };
  const request = { to, value: 1n, gasPrice: 10n, gasLimit: 21_000n };
  const press = () =>
    isForSite
      ? wallet.sendCustomEvmTx(request, undefined, 'https://site.example')
      : wallet.sendToken({ ...coin, ...gas, to });
  return { to, press, isDone: false, wasSent: false };
}

async function tellStory(seed: number, fault: Fault): Promise<void> {
  const random = randomFrom(seed);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  const network = new Network(random, fault);
  vi.spyOn(globalThis, 'fetch').mockImplementation((_, request) =>
    network.respond(String(request?.body)),
  );
  const wallet = openWallet();
  const payments = ['1', '2', '3', '4'].map((digit) =>
    createPayment(wallet, `0x${digit.repeat(40)}`, random() < 0.5),
  );
  const told = [`story ${seed}`];
  for (let round = 0; round < 30; round++) {
    if (round === 20) network.fault = undefined;
    const open = payments.filter(({ isDone }) => !isDone);
    if (open.length > 0) {
      const payment = pick(open);
      const { to } = payment;
      const outcome = await outcomeOf(payment.press());
      told.push(`${to.at(-1)} ${outcome}`);
      if (outcome === 'failed' && !payment.wasSent) {
        expect([network.countPayments(to), network.isPending(to)], told.join()).toEqual([0, false]);
      }
      payment.wasSent ||= outcome === 'sent' || outcome === 'paid earlier';
      // If a payment that was reported as sent is repeated, "unknown" says that it may still arrive.
      payment.isDone = payment.wasSent && outcome !== 'failed';
      if (random() < 0.3) noteThatUserHasLeft();
    }
    network.pass(pick([1000, 10_000, 60_000]));
    // Who sees that a payment has not arrived repeats it.
    for (const payment of payments) if (network.hasLost(payment.to)) payment.isDone = false;
  }
  const counts = payments.map(({ to }) => network.countPayments(to));
  expect(counts, told.join()).toEqual([1, 1, 1, 1]);
}

afterEach(() => vi.restoreAllMocks());

test.each(faults)('each payment is made exactly once despite %s', async (fault) => {
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('a secret');
  vi.spyOn(debug, 'error').mockImplementation(() => {});
  for (let seed = 1; seed <= STORIES_PER_FAULT; seed++) await tellStory(seed, fault);
});

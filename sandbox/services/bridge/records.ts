import type { NetworkName } from '../../norvix/genesis';
import { Refusal } from '../refusal';
import { COINS } from './coins';

export interface Quote {
  quoteId: string;
  /** The fee in the coin itself. */
  estimatedFee: string;
  currency: string;
  network: string;
}

/** Quotes expire before the transactions that they belong to. */
const QUOTE_LIFETIME_MS = 5 * 60_000;

/** The fees of withdrawals. The identity service quotes a fee, and the bridge then charges exactly that. */
export class Quotes {
  private readonly quotes = new Map<string, { quote: Quote; time: number }>();

  constructor(private readonly norvixNetwork: NetworkName) {}

  /** Quotes the fee of a withdrawal. `currency` is the `symbol` of a `CoinWallet`, and `network` its `network`. */
  create(currency: string, network: string, time: number): Quote {
    const fee = COINS[this.norvixNetwork]
      .flatMap(({ wallets }) => wallets)
      .find((wallet) => wallet.symbol === currency && wallet.network === network)?.fee;
    if (!fee) {
      throw new Refusal(`${currency} cannot be withdrawn to ${network}`, 'invalid_parameters');
    }
    const quoteId = `quote-${this.quotes.size + 1}`;
    const quote = { quoteId, estimatedFee: fee, currency, network };
    this.quotes.set(quoteId, { quote, time });
    return quote;
  }

  get(quoteId: string, now: number): Quote | undefined {
    const entry = this.quotes.get(quoteId);
    if (entry && now - entry.time > QUOTE_LIFETIME_MS) throw new Refusal('The quote has expired');
    return entry?.quote;
  }
}

/** Money that has left Norvix for an outside chain. */
export interface Withdrawal {
  id: string;
  account: string;
  coin: string;
  network: string;
  /** The amount that arrives, after the fee. */
  amount: string;
  address: string;
  memo?: string;
  created: string;
  /** The transaction on Norvix. */
  transaction: string;
}

/** What a network's bridge stores outside the chain. */
export class BridgeRecords {
  readonly quotes: Quotes;
  readonly withdrawals: Withdrawal[] = [];

  constructor(norvixNetwork: NetworkName) {
    this.quotes = new Quotes(norvixNetwork);
  }
}

import { settings } from '@/settings/settings';
import type { TranslationKey } from '@/translations/table';
import type { Recipient } from '@/types/sendRoutes';
import logos from '../../../assets/exchangeLogos.json';

type MemoHelper = Extract<TranslationKey, `exchanges.memoErrors.${string}`>;

/** The deposit account of an exchange on Norvix. The memo names the customer. */
export interface ExchangeAccount extends Recipient {
  name: string;
  /** The name for which people search. Gate is known as "gateio". */
  searchName: string;
  memoValidator(memo: string): boolean;
  /** The translation key of the text that is shown for an invalid memo. */
  memoHelper: MemoHelper;
}

const exchange = (
  id: keyof typeof logos,
  acc: string,
  name: string,
  pattern: RegExp,
): ExchangeAccount => ({
  acc,
  name,
  searchName: id.toLowerCase(),
  verified: 1,
  avatar: logos[id],
  memoValidator: (memo) => pattern.test(memo),
  memoHelper: `exchanges.memoErrors.${id}`,
});

export const exchangesList: readonly ExchangeAccount[] = [
  exchange('tavroPay', settings.accounts.payDeposits, 'Tavro Pay', /^[0-9]{7,9}$/),
  exchange('kucoin', 'kucoindotnvx', 'Kucoin', /^[0-9]{10}$/),
  exchange('bithumb', 'bithumbnvxr1', 'Bithumb', /^100[0-9]{7}$/),
  exchange('gateio', 'gatedeposit', 'Gate', /^[0-9a-z]{16}$/),
  exchange('hitBTC', 'hitbtcnvxins', 'HitBTC', /^[0-9]{16}$/),
  exchange('coinEx', 'coinex1x1dep', 'CoinEx', /^[0-9a-zA-Z]{22}$/),
  exchange('MEXC', 'mexcbrimbrim', 'MEXC', /^[0-9]{6}$/),
];

export const findExchange = (account: string): ExchangeAccount | undefined =>
  exchangesList.find(({ acc }) => acc === account);

/** Large exchanges that have no account on Norvix. */
const otherExchanges = [
  'binance',
  'bitget',
  'bitstamp',
  'bybit',
  'coinbase',
  'cryptocom',
  'kraken',
  'okx',
  'upbit',
];

const exchangeNames = [
  ...exchangesList.flatMap(({ name, searchName }) => [name.toLowerCase(), searchName]),
  ...otherExchanges,
];

/**
 * Tells whether an account has the name of an exchange, but does not belong to it. Anybody can register such a name, add the
 * exchange's logo, and wait for the deposits of people who search for the exchange. A name that goes on, such as
 * "coinbasepay", counts unless the user has typed all of it.
 */
export const isFalseExchange = (account: string, typed = account): boolean =>
  !findExchange(account) &&
  exchangeNames.some((name) => account === name || (account !== typed && account.startsWith(name)));

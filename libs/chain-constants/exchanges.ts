import directory from '../../settings/directory/exchanges.json';

interface Token {
  /** The account of the token's contract. */
  account: string;
}

interface MarketPair {
  pair_base: string;
  pair_quote: string;
}

export interface ExchangeEntry {
  name: string;
  description: string;
  /** The accounts that receive deposits. */
  accounts: string[];
  /** A URL, or a path on the explorer's site. */
  logo: string;
  website: string;
  /** Returns the URL of the page on which a pair is traded. */
  linkGenerator?(token: Token, pair: MarketPair): string;
}

type ExchangeKey = keyof typeof directory;
type TradingPath = (base: string, quote: string, contract: string) => string;

/**
 * Encodes the names in a path, because anybody can create a token and its name must not lead to another page.
 */
const path = (fixed: TemplateStringsArray, ...names: string[]): string =>
  String.raw(fixed, ...names.map(encodeURIComponent));

const lower = (symbol: string) => symbol.toLowerCase();

const TRADING_PATHS: Partial<Record<ExchangeKey, TradingPath>> = {
  Newdex: (base, quote, contract) => path`/trade/${contract}-${lower(base)}-${lower(quote)}`,
  DefiBox: () => '/',
  PayCash: () => '/',
  Chaince: (base, quote) => path`/trade/${lower(base)}${lower(quote)}`,
  Dexeos: (base) => path`/trade/${base.toUpperCase()}`,
  Hoo: (base, quote) => path`/trade/${lower(base)}-${lower(quote)}`,
  Whaleex: (base, quote) => path`/trade/${base}_${quote}`,
  Chainrift: (base, quote) => path`/trading?coinpair=${base}/${quote}`,
  Eosdaq: (base, quote) => path`/exchange/${base}_${quote}`,
  BigONE: (base, quote) => path`/trade/${base}-${quote}`,
  YOLO: (base, quote) => path`/swap/${lower(quote)}-${lower(base)}`,
  Bancor: (base) => path`/token/${base}`,
  Alcor: () => '/markets',
  Defis: () => '/',
  DolphinSwap: () => '/exchange',
  Norvix: () => '',
  TavroX: () => '',
  'TavroX Swap': () => '',
  Coingecko: () => '',
};

function entryOf(key: ExchangeKey): ExchangeEntry {
  const entry = directory[key];
  const tradingPath = TRADING_PATHS[key];
  if (!tradingPath) return entry;
  return {
    ...entry,
    linkGenerator: ({ account }, { pair_base, pair_quote }) =>
      entry.website + tradingPath(pair_base, pair_quote, account),
  };
}

/** The exchanges for tokens of the EOSIO family. */
export const exchanges = Object.fromEntries(
  Object.keys(directory).map((key) => [key, entryOf(key as ExchangeKey)]),
) as Record<ExchangeKey, ExchangeEntry>;

const { PayCash, 'TavroX Swap': TavroXSwap, ...otherExchanges } = exchanges;

/** The list without these two, for clients that are created with a name (`new ApiClass('norvix')`). */
export const clientExchanges = otherExchanges;

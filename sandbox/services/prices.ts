/** A token with its market data. The numbers are round, so that tests can calculate with them. */
export interface ListedToken {
  contract: string;
  symbol: string;
  name: string;
  usd: number;
  /** The change of the price in 24 hours, in percent. */
  change: number;
  /** The volume of 24 hours in US dollars. */
  volume: number;
}

type Row = readonly [symbol: string, name: string, usd: number, change: number, volume: number];

const TOKENS: Record<string, readonly Row[]> = {
  'eosio.token': [['NVX', 'NVX Network', 0.02, 4.2, 5_250_000]],
  'brim.token': [['BRIM', 'BRIM Protocol', 0.05, -2.5, 84_000]],
  'qvb.token': [['QVB', 'Tavro Dollar', 1, 0, 410_000]],
  'vyq.token': [['VYQ', 'Tavro Dollar II', 0.5, 1.1, 9000]],
  xtokens: [
    ['XBTC', 'Bitcoin', 50_000, 1.5, 2_400_000],
    ['XETH', 'Ethereum', 2500, -0.8, 1_100_000],
    ['XUSDC', 'USD Coin', 1, 0, 3_900_000],
    ['QOR', 'Tavro DAO', 0.4, 7.5, 320_000],
    ['TAVRO', 'Tavro Blockchain', 2.5, 3.1, 560_000],
    ['XUSDT', 'Tether', 1, 0.01, 720_000],
    ['XBNB', 'Binance Coin', 600, 0.4, 45_000],
    ['XSOL', 'Solana', 160, 5.6, 98_000],
    ['XXRP', 'Ripple', 0.5, -1.2, 76_000],
    ['XDOGE', 'Dogecoin', 0.125, -4.4, 51_000],
    ['XADA', 'Cardano', 0.4, 0.9, 23_000],
    ['XAVAX', 'Avalanche', 25, 2.2, 17_000],
    ['XLINK', 'Chainlink', 12.5, 1.8, 14_000],
    ['XDOT', 'Polkadot', 5, -3.3, 12_000],
    ['XBCH', 'Bitcoin Cash', 400, 0.6, 11_000],
    ['XLTC', 'Litecoin', 80, -0.5, 10_500],
    ['XMATIC', 'Polygon', 0.5, -6.1, 8000],
    ['XUNI', 'Uniswap', 8, 2.9, 7500],
    ['XHBAR', 'Hedera', 0.08, 1.3, 6400],
    ['XXLM', 'Stellar', 0.1, 0.2, 6100],
    ['XPAXG', 'Paxos Gold', 2400, 0.3, 5900],
    ['XEUROC', 'Euro Coin', 1.25, 0.1, 4200],
    ['XDC', 'XDC Network', 0.04, -1.9, 3800],
    ['XEOS', 'EOS', 0.8, -2.2, 3500],
    ['XINCH', '1INCH', 0.4, 3.7, 2100],
    ['XPYUSD', 'PayPal USD', 1, 0, 1900],
    ['XTUSD', 'TrueUSD', 1, 0, 1500],
    ['XPAX', 'Paxos Dollar', 1, 0, 900],
    ['XBUSD', 'Binance USD', 1, 0, 600],
    ['XLUNR', 'LunarCrush', 0.002, -8.8, 450],
    ['XUST', 'TerraUSD', 0.02, 0, 20],
    ['XLUNA', 'Terra', 0.0001, -12.5, 10],
  ],
  storex: [['STRX', 'Storex', 0.004, 0.7, 1200]],
  norvixmint: [['MINT', 'Mint', 0.001, -0.4, 300]],
  snipcoins: [['SNIPS', 'Snipcoins', 0.0002, 15.2, 250]],
  sense: [['XSENSE', 'Sense', 0.003, 0, 40]],
  // This token only imitates Bitcoin and is worth nothing.
  lookalike: [['XBTC', 'Bitcoin', 0, 0, 0]],
};

/** The tokens that the explorer lists, the most traded first. */
export const LISTED_TOKENS: readonly ListedToken[] = Object.entries(TOKENS)
  .flatMap(([contract, rows]) =>
    rows.map(([symbol, name, usd, change, volume]) => ({
      contract,
      symbol,
      name,
      usd,
      change,
      volume,
    })),
  )
  .sort((a, b) => b.volume - a.volume);

/** How much of each currency a US dollar buys. */
const RATES: Readonly<Record<string, number>> = {
  USD: 1,
  EUR: 0.8,
  GBP: 0.75,
  JPY: 150,
  CAD: 1.4,
  INR: 80,
  CNY: 7,
  HKD: 7.8,
  KRW: 1400,
  AUD: 1.5,
  SAR: 3.75,
};

/** Coins that users can choose as their currency, with the token that has the same price. */
const COINS = [
  ['BTC', 'xtokens', 'XBTC'],
  ['ETH', 'xtokens', 'XETH'],
  ['EOS', 'xtokens', 'XEOS'],
  ['NVX', 'eosio.token', 'NVX'],
] as const;

/** The current prices and exchange rates: those of the tables above, unless a test has changed them. */
export class Prices {
  private readonly changed = new Map<string, number>();
  private readonly changedRates = new Map<string, number>();
  /** How many invented tokens the explorer lists in addition to the others, for tests of long lists. */
  extraTokenCount = 0;
  /** The daily volume of each extra token in US dollars. */
  extraTokenVolume = 1;

  /** Returns a token's price in US dollars; undefined for the extra tokens and unknown ones. */
  usd(contract: string, symbol: string): number | undefined {
    const isToken = (token: ListedToken) => token.contract === contract && token.symbol === symbol;
    return this.changed.get(`${contract} ${symbol}`) ?? LISTED_TOKENS.find(isToken)?.usd;
  }

  setUsd(contract: string, symbol: string, usd: number): void {
    this.changed.set(`${contract} ${symbol}`, usd);
  }

  get rates(): Record<string, number> {
    const coins = COINS.map(([code, contract, symbol]) => [
      code,
      1 / (this.usd(contract, symbol) ?? Number.NaN),
    ]);
    return { ...RATES, ...Object.fromEntries(coins), ...Object.fromEntries(this.changedRates) };
  }

  setRate(currency: string, rate: number): void {
    this.changedRates.set(currency, rate);
  }
}

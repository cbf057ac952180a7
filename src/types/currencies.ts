/** The symbol and the decimals of a currency by its code. The rates service knows further currencies. */
export const CURRENCIES_INFO: Readonly<
  Record<string, { symbol: string; precision: number } | undefined>
> = {
  GBP: { symbol: '£', precision: 2 },
  EUR: { symbol: '€', precision: 2 },
  JPY: { symbol: '¥', precision: 0 },
  CAD: { symbol: 'CA$', precision: 2 },
  USD: { symbol: '$', precision: 2 },
  INR: { symbol: '₹', precision: 2 },
  CNY: { symbol: 'CN¥', precision: 2 },
  HKD: { symbol: 'HK$', precision: 2 },
  KRW: { symbol: '₩', precision: 0 },
  AUD: { symbol: 'AUD$', precision: 2 },
  SAR: { symbol: 'SR', precision: 2 },
  ETH: { symbol: 'Ξ', precision: 4 },
  BTC: { symbol: '₿', precision: 8 },
  EOS: { symbol: 'EOS', precision: 4 },
  NVX: { symbol: 'NVX', precision: 4 },
};

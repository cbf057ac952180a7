// The schemas of the wallet's own services. zod takes long to load, so this module must be loaded with
// `import()` when a record is checked, and not before the first screen.
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import { z } from 'zod';
import { accountParser, createAbstractAuthParser, ExtendedAssetParser } from './chainSchemas';
import { Status, Type } from './enums';
import { WRAP_AUTH_ACTION } from './wrapConstants';

const string = z.string();
const number = z.number();

/** The signed action that proves to a service that the user has a key of the account. */
export const generateAuthParser = createAbstractAuthParser(WRAP_CONTRACT, WRAP_AUTH_ACTION, {
  time: string,
  norvixAccount: string,
});

/** The body of a request to the bridge's server for a deposit address. */
export const generateAddressBodyParser = z.object({
  coin: string,
  wallet: string,
  ...generateAuthParser.shape,
});

export const generateAddressResponse = z.object({
  id: string,
  address: string,
  coin: string,
  wallet: string,
  memo: string.optional(),
});

/** A deposit address in the table of the bridge's contract. */
export const addressParser = z.object({
  index: number,
  account: accountParser,
  chain: string,
  address: string,
  address_hash: string,
});

export const depositBodyParser = z.object({
  id: string,
  type: z.enum(Type),
  hash: string,
  coin: string,
  wallet: string,
  network: string,
});

export const tavroTransactionParser = z.object({
  id: string,
  wallet: string,
  value: number,
  valueString: string,
  address: string,
  type: z.enum(Type),
  state: string,
  confirmations: number,
  hash: string,
  blockHash: string.nullish(),
  blockHeight: number.nullish(),
});

export const withdrawBodyParser = z.object({
  ...createAbstractAuthParser('*', 'transfer', {
    from: string.refine((from) => from !== WRAP_CONTRACT, `${WRAP_CONTRACT} must be receiver`),
    to: z.literal(WRAP_CONTRACT),
    quantity: string,
    memo: string,
  }).shape,
  quoteId: string,
  provider: string.optional(),
});

export const withdrawTavroResponseParser = z.object({ success: z.boolean(), id: string });

export type WithdrawalFeeQuote = z.infer<typeof withdrawalFeeQuoteParser>;
export const withdrawalFeeQuoteParser = z.object({
  quoteId: string,
  estimatedFee: string,
  currency: string,
  network: string,
});

export const withdrawHistoryTavroSwapParser = z.object({
  id: string,
  status: string,
  amount: string,
  currency: string,
  network: string,
  created: string,
  withdrawalAddress: string,
  withdrawalHash: string.optional(),
});

export const withdrawHistoryTavroResponseParser = z.object({
  swaps: z.array(withdrawHistoryTavroSwapParser),
  page: number,
  pageSize: number,
  numberOfElements: number,
  totalPages: number,
  totalElements: number,
});

// A wrap is a deposit, for which the bridge's contract issues tokens on the Norvix chain.
export const wrapStartParser = z.object({
  balance: ExtendedAssetParser,
  id: string,
  txid: string,
  chain: string,
  deposit_address: string,
  confirmations: number,
});

export const wrapSetConfParser = z.object({ wrap_hash: string, confirmations: number });

export const wrapParser = z.object({
  index: number,
  norvix_account: string,
  balance: ExtendedAssetParser,
  id: string,
  txid: string,
  chain: string,
  deposit_address: string,
  status: z.enum(Status),
  finish_txid: string,
  wrap_hash: string,
  confirmations: number,
});

export const loginAccountParamsV3Parser = z.object({
  email: string.optional(),
  verificationCode: string.optional(),
  ...generateAuthParser.shape,
});

export const rateParser = z.object({
  counterCurrency: string,
  price: number,
  priceChangePercent: number,
  marketCap: number,
  volume: number,
  timestamp: number,
});

export const exchangeRateParser = z.object({
  contract: string,
  symbol: string,
  rank: number,
  rates: z.array(rateParser),
});

export const exchangeRatesParser = z.array(exchangeRateParser);

/** Sovek is the explorer. Its rates have the same fields as those above. */
export const sovekRatesParser = z.array(exchangeRateParser);

export const otcQuoteBodyParser = z.object({
  baseAmount: number,
  baseSymbol: string,
  quoteSymbol: string,
});

export const otcQuoteResponseParser = z.object({
  success: z.boolean(),
  token: string,
  qty: number,
  errormsg: string.optional(),
});

export const otcOrderResponseParser = z.object({
  success: z.boolean(),
  transaction_id: string,
  errormsg: string.optional(),
});

// The schemas of the wallet's own services. zod takes long to load, so this module must be imported only
// when a record is checked, and not for the first screen.
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import { z } from 'zod';
import { accountParser, createAbstractAuthParser, ExtendedAssetParser } from './chainSchemas';
import { Status, Type } from './enums';
import { WRAP_AUTH_ACTION } from './wrapConstants';

const text = z.string();
const number = z.number();

/** The signed action that proves to a service that an account holds a key. */
export const generateAuthParser = createAbstractAuthParser(WRAP_CONTRACT, WRAP_AUTH_ACTION, {
  time: text,
  norvixAccount: text,
});

/** The body of a request to the wrap server for a deposit address. */
export const generateAddressBodyParser = z.object({
  coin: text,
  wallet: text,
  ...generateAuthParser.shape,
});

export const generateAddressResponse = z.object({
  id: text,
  address: text,
  coin: text,
  wallet: text,
  memo: text.optional(),
});

/** A deposit address in the wrap contract's table. */
export const addressParser = z.object({
  index: number,
  account: accountParser,
  chain: text,
  address: text,
  address_hash: text,
});

export const depositBodyParser = z.object({
  id: text,
  type: z.enum(Type),
  hash: text,
  coin: text,
  wallet: text,
  network: text,
});

export const tavroTransactionParser = z.object({
  id: text,
  wallet: text,
  value: number,
  valueString: text,
  address: text,
  type: z.enum(Type),
  state: text,
  confirmations: number,
  hash: text,
  blockHash: text.nullish(),
  blockHeight: number.nullish(),
});

export const withdrawBodyParser = z.object({
  ...createAbstractAuthParser('*', 'transfer', {
    from: text.refine((from) => from !== WRAP_CONTRACT, `${WRAP_CONTRACT} must be receiver`),
    to: z.literal(WRAP_CONTRACT),
    quantity: text,
    memo: text,
  }).shape,
  quoteId: text,
  provider: text.optional(),
});

export const withdrawTavroResponseParser = z.object({ success: z.boolean(), id: text });

export type WithdrawalFeeQuote = z.infer<typeof withdrawalFeeQuoteParser>;
export const withdrawalFeeQuoteParser = z.object({
  quoteId: text,
  estimatedFee: text,
  currency: text,
  network: text,
});

export const withdrawHistoryTavroSwapParser = z.object({
  id: text,
  status: text,
  amount: text,
  currency: text,
  network: text,
  created: text,
  withdrawalAddress: text,
  withdrawalHash: text.optional(),
});

export const withdrawHistoryTavroResponseParser = z.object({
  swaps: z.array(withdrawHistoryTavroSwapParser),
  page: number,
  pageSize: number,
  numberOfElements: number,
  totalPages: number,
  totalElements: number,
});

export const wrapStartParser = z.object({
  balance: ExtendedAssetParser,
  id: text,
  txid: text,
  chain: text,
  deposit_address: text,
  confirmations: number,
});

export const wrapSetConfParser = z.object({ wrap_hash: text, confirmations: number });

export const wrapParser = z.object({
  index: number,
  norvix_account: text,
  balance: ExtendedAssetParser,
  id: text,
  txid: text,
  chain: text,
  deposit_address: text,
  status: z.enum(Status),
  finish_txid: text,
  wrap_hash: text,
  confirmations: number,
});

export const loginAccountParamsV3Parser = z.object({
  email: text.optional(),
  verificationCode: text.optional(),
  ...generateAuthParser.shape,
});

export const rateParser = z.object({
  counterCurrency: text,
  price: number,
  priceChangePercent: number,
  marketCap: number,
  volume: number,
  timestamp: number,
});

export const exchangeRateParser = z.object({
  contract: text,
  symbol: text,
  rank: number,
  rates: z.array(rateParser),
});

export const exchangeRatesParser = z.array(exchangeRateParser);

/** The explorer's rates have the same fields. */
export const sovekRatesParser = z.array(exchangeRateParser);

export const otcQuoteBodyParser = z.object({
  baseAmount: number,
  baseSymbol: text,
  quoteSymbol: text,
});

export const otcQuoteResponseParser = z.object({
  success: z.boolean(),
  token: text,
  qty: number,
  errormsg: text.optional(),
});

export const otcOrderResponseParser = z.object({
  success: z.boolean(),
  transaction_id: text,
  errormsg: text.optional(),
});

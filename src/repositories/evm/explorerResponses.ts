// The schemas of an EVM explorer's responses, as far as the wallet reads them. Nearly every member of these
// responses can be null.
import { isObject } from '@libs/http/isObject';
import { z } from 'zod';
import { creatorLine, creatorName } from '@/lib/creatorText';
import { ETokenType } from '@/types/enums';
import { ethAddressRegex } from '@/types/patterns';
import { listOf, orUndefined } from '../webServices/responseSchemas';

const string = z.string();
/** EVM integers have at most 78 digits. Computing with a million digits would freeze the app. */
const integer = z.string().regex(/^\d{1,78}$/);
/** In the ERC-20 standard the number of decimals is one byte, but a contract may return any number. */
const decimals = integer.refine((digits) => Number(digits) <= 255).nullish();
const optionalFigure = orUndefined(z.union([z.number(), string]));
const address = string.regex(ethAddressRegex);
// Anybody can create a token and send it to the wallet.
const symbol = string.transform((text) => creatorLine(text, 24)).pipe(string.min(1));
const name = orUndefined(string.transform(creatorName).pipe(string.min(1)));
/** The history shows this address, where a false explorer could otherwise write that a payment has come back. */
const party = z.object({ hash: address });
const timestamp = string.refine((text) => !Number.isNaN(Date.parse(text)));

const pageOf = <Item>(item: z.ZodType<Item>) =>
  z.object({ items: listOf(item).nullish() }).transform(({ items }) => items ?? []);

// `tx_types` and `tx_hash` are the names that older explorers use for `transaction_types` and
// `transaction_hash`.

const transaction = z.object({
  hash: string,
  from: party,
  /** The recipient is absent if the transaction created a contract. */
  to: party.nullish(),
  /** The value in wei. */
  value: integer,
  /** The timestamp is null while the transaction is pending. */
  timestamp: timestamp.nullish(),
  status: string.nullish(),
  /** The call data in hexadecimal. */
  raw_input: orUndefined(string.regex(/^0x[0-9a-f]*$/)),
  transaction_types: orUndefined(z.array(string)),
  tx_types: orUndefined(z.array(string)),
});
export type ExplorerTransaction = z.infer<typeof transaction>;
export const transactionsPage = pageOf(transaction);

const tokenTransfer = z.object({
  from: party,
  to: party.nullish(),
  total: z.object({ value: integer, decimals }),
  timestamp,
  transaction_hash: orUndefined(string),
  tx_hash: orUndefined(string),
  token: z.object({ symbol, name, icon_url: orUndefined(string) }),
});
export type ExplorerTokenTransfer = z.infer<typeof tokenTransfer>;
export const tokenTransfersPage = pageOf(tokenTransfer);

const erc20Balance = z.object({
  value: integer,
  token: z.object({
    address_hash: address,
    symbol,
    name,
    decimals,
    icon_url: orUndefined(string),
    exchange_rate: optionalFigure,
    volume_24h: optionalFigure,
    circulating_market_cap: optionalFigure,
  }),
});

/**
 * Tells whether a balance is that of an NFT, or of a token that the explorer does not know yet. Strangers can send
 * hundreds of thousands of NFTs for a dollar, and a schema would need a second for so many.
 */
function isOtherBalance(record: unknown): boolean {
  const token = isObject(record) ? record.token : undefined;
  const type = isObject(token) ? token.type : undefined;
  return token === null || (typeof type === 'string' && type !== ETokenType.ERC20);
}

/**
 * The members for which the explorer is responsible: without them a record is unreadable. The symbol and the
 * decimals come from the token's contract, and may be invalid.
 */
const readableBalance = z.looseObject({
  value: integer,
  token: z.preprocess(
    // `address` is the name that older explorers use.
    (token) => (isObject(token) ? { address_hash: token.address, ...token } : token),
    z.looseObject({ type: string, address_hash: address }),
  ),
});

/**
 * Omits tokens with an invalid symbol or invalid decimals. They are not an error, even if the list contains
 * nothing else: anybody can send such a token, and the wallet's coins must remain usable.
 */
export const erc20Balances = z
  .array(z.unknown())
  .transform((records) => records.filter((record) => !isOtherBalance(record)))
  .pipe(listOf(readableBalance))
  .transform((balances) => balances.flatMap((record) => erc20Balance.safeParse(record).data ?? []));

export const stats = z.object({
  coin_image: orUndefined(string),
  coin_price: optionalFigure,
  coin_price_change_percentage: optionalFigure,
  market_cap: optionalFigure,
});

import type { PlainAction } from '@libs/chain-api/transactions';
import { isName } from './dumpFields';

export interface Transfer {
  contract: string;
  from: string;
  to: string;
  /** The amount as a decimal string. */
  amount: string;
  precision: number;
  symbol: string;
  memo: string;
}

/**
 * Parses a transfer of tokens. Returns undefined for an action with any other field, because the
 * row of a transfer would not show that field.
 */
export function readTransfer({ account, name, data }: PlainAction): Transfer | undefined {
  const { from, to, quantity, memo } = data;
  const isTransfer =
    name === 'transfer' &&
    Object.keys(data).join() === 'from,to,quantity,memo' &&
    typeof memo === 'string' &&
    [from, to].every(isName);
  const [, amount, decimals = '', symbol] =
    /^(-?\d+(?:\.(\d{1,18}))?) ([A-Z]{1,7})$/.exec(String(quantity)) ?? [];
  if (!isTransfer || !amount || !symbol) return undefined;
  return {
    contract: account,
    from: String(from),
    to: String(to),
    amount,
    precision: decimals.length,
    symbol,
    memo,
  };
}

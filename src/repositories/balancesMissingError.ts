import { getErrorMessage } from '@/lib/errors';
import type { AccountAsset } from '@/types/assets';

/** Thrown if only some of the account's balances could be read. */
export class BalancesMissingError extends Error {
  constructor(
    /** The balances that were read. */
    readonly assets: AccountAsset[],
    cause: unknown,
  ) {
    super(getErrorMessage(cause), { cause });
  }
}

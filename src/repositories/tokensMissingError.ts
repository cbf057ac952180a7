import { getErrorMessage } from '@/lib/errors';
import type { AccountAsset } from '@/types/assets';

/** The balance of the network's own coin was loaded, but those of the tokens were not. */
export class TokensMissingError extends Error {
  constructor(
    readonly nativeAsset: AccountAsset,
    cause: unknown,
  ) {
    super(getErrorMessage(cause), { cause });
  }
}

import { getErrorMessage } from '@/lib/errors';
import type { AccountAsset } from '@/types/assets';

/** Thrown if only the balance of the network's own coin was loaded, and not those of its tokens. */
export class TokensMissingError extends Error {
  constructor(
    readonly nativeAsset: AccountAsset,
    cause: unknown,
  ) {
    super(getErrorMessage(cause), { cause });
  }
}

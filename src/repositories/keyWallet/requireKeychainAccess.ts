import { getErrorMessage } from '@/lib/errors';
import { target } from '@/platform/target';
import { navigate } from '@/services/navigation';
import { translate } from '@/translations/translate';
import { askForPin } from '../keychain/askForPin';
import { keychainAccessService } from '../keychain/keychainAccessService';

/**
 * Runs the operation after the user has unlocked the key store: with the PIN or, on an iPhone, with Face ID,
 * Touch ID or the passcode. The secret is read only to check that the user may sign: the open wallet already
 * contains the keys.
 *
 * @throws UserCancelledError if the user leaves the PIN screen or the iPhone's dialog
 */
export async function requireKeychainAccess<Result>(
  accountKeys: readonly string[] | undefined,
  operation: () => Promise<Result>,
): Promise<Result> {
  const [key] = accountKeys ?? [];
  if (!key) throw new Error(translate('errors.noAuthKeys'));
  const cancelled = translate('errors.transactionRejected');
  const pin = target === 'ios' ? undefined : await askForPin({ navigate }, cancelled);
  try {
    const isStored = Boolean(await keychainAccessService.getItem(key, { pin }));
    if (isStored) return await operation();
  } catch (error) {
    // Tavro wallets run this too, although the text mentions only EVM.
    debug.error('Error signing EVM transaction', getErrorMessage(error));
    throw error;
  }
  throw new Error(translate('errors.noKeyPairFound'));
}

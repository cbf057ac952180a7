import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';

/**
 * Identifies the current account. The value stays the same when the account's display name or image
 * changes, or any key except its first.
 */
export const useAccountId = (): string | undefined =>
  useSelector((state) => {
    const { actor, keys } = currentAuthSelector(state) ?? {};
    // On Tavro and EVM networks each key is a wallet of its own, and an account can have several keys.
    return appService.wallet.isNorvixWallet ? actor || keys?.[0] : keys?.[0];
  });

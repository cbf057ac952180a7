import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { useSelector } from '@/store/hooks';

/** Changes when another account becomes the current one, and not with its name, image or keys. */
export const useAccountId = (): string | undefined =>
  useSelector((state) => {
    const { actor, keys } = currentAuthSelector(state) ?? {};
    // On the other networks the key is the wallet, and an account can have several.
    return appService.wallet.isNorvixWallet ? actor || keys?.[0] : keys?.[0];
  });

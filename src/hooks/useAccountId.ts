import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { useSelector } from '@/store/hooks';

/** Changes when another account becomes the current one, and not with its name, image or keys. */
export const useAccountId = (): string | undefined =>
  useSelector((state) => {
    const auth = currentAuthSelector(state);
    return auth && (auth.actor || auth.keys?.[0]);
  });

import { useEffect, useState } from 'react';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { getCleverTap } from '@/services/reporting/push';
import {
  acceptTermsOfService,
  getAuthToken,
  isTermsOfServiceAccepted,
} from '@/store/account/terms';
import { useDispatch, useSelector } from '@/store/hooks';
import { translate } from '@/translations/translate';

/**
 * Asks the identity service whether the current account has accepted the current terms, and asks again
 * when the account or its key changes.
 */
export function useTermsCheck() {
  const dispatch = useDispatch();
  const actor = useSelector((state) => currentAuthSelector(state)?.actor);
  const key = useSelector((state) => currentAuthSelector(state)?.selectedWaKey?.fullKey);
  const [mustAccept, setMustAccept] = useState(false);
  const onAccepted = () => {
    setMustAccept(false);
    getCleverTap()?.handlePushNotifications();
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: each account accepts for itself
  useEffect(() => {
    setMustAccept(false);
    // The browser build could not sign an acceptance without a key. A pending acceptance from
    // the sign-up is reported by `useSignUpTermsReport`.
    if ((target === 'web' && !key) || appService.settingsManager.isUserAgreementPending) return;
    let isCurrent = true;
    dispatch(isTermsOfServiceAccepted()).then(
      (isAccepted) => {
        if (!isCurrent) return;
        if (isAccepted) onAccepted();
        else setMustAccept(true);
      },
      // The service's own text could ask for the recovery phrase in the wallet's name.
      () => isCurrent && toast.error(translate('errors.rpcError')),
    );
    return () => {
      isCurrent = false;
    };
  }, [actor, key, dispatch]);

  return { actor, mustAccept, onAccepted };
}

/**
 * Reports to the identity service that the terms were accepted at the sign-up. Returns true while the
 * account signs the log-in to that service. If the report fails, the next check asks the user to accept
 * the terms.
 */
export function useSignUpTermsReport(): boolean {
  const dispatch = useDispatch();
  const [isSigning, setSigning] = useState(() =>
    Boolean(appService.settingsManager.isUserAgreementPending),
  );
  useEffect(() => {
    if (!isSigning) return;
    dispatch(getAuthToken())
      .finally(() => {
        setSigning(false);
        appService.settingsManager.setPendingUserAgreement(false);
      })
      .then((token) => dispatch(acceptTermsOfService(token)))
      .catch(() => {});
  }, [isSigning, dispatch]);
  return isSigning;
}

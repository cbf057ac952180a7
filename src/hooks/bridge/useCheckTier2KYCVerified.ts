import { useRef, useState } from 'react';
import { openUrl } from '@/lib/links';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { bugReporter } from '@/services/reporting/bugReporter';
import { getKYCInfo } from '@/store/account/accountInfo';
import { useDispatch, useSelector } from '@/store/hooks';
import { translate } from '@/translations/translate';
import { EConfirmButtonStyle } from '@/types/feedback';
import { useEvent } from '../useEvent';
import { useIsMounted } from '../useIsMounted';

/** What the identity service responds about the access to a feature. */
const EKYCFeature = { TRUE: 'TRUE', NEEDS_KYC: 'NEEDS_KYC', FALSE: 'FALSE' } as const;

/** Tells the user why the bridge cannot be used. Every button of the dialog calls `onClose`. */
function explainRefusal(access: string | undefined, onClose: () => void): void {
  const cancel = { text: translate('cancel'), style: EConfirmButtonStyle.cancel, onPress: onClose };
  const button = (text: string, action: () => void) => ({
    text,
    onPress: () => {
      onClose();
      action();
    },
  });
  if (access === EKYCFeature.NEEDS_KYC) {
    const { NORVIX_KYC_URL: site } = appService.constants;
    confirmAlert(
      translate('titles.identificationRequired'),
      translate('descriptions.identificationRequired'),
      [cancel, button(translate('buttons.startProcess'), () => site && openUrl(site))],
    );
  } else if (access === EKYCFeature.FALSE) {
    confirmAlert(translate('errors.unauthorizedAccess'), '', [
      cancel,
      button(translate('buttons.contactSupport'), bugReporter.show),
    ]);
  } else {
    const title = translate('errors.something_went_wrong');
    const closeOnOverlayClick = true;
    const description = translate('errors.unableToCheckKYC');
    confirmAlert(title, description, [cancel], closeOnOverlayClick, onClose);
  }
}

/**
 * Checks whether the user may use the bridge. The check counts as loading until it has succeeded or the
 * user has closed its dialog, which calls `onCancel`.
 */
export function useCheckTier2KYCVerified(onCancel: () => void) {
  const dispatch = useDispatch();
  const actor = useSelector((state) => currentAuthSelector(state)?.actor);
  const isMounted = useIsMounted();
  const [isCheckTier2KYCLoading, setLoading] = useState(false);
  const latestCheck = useRef(0);

  /** Ends the running check, which then returns false, without a dialog and without `onCancel`. */
  const cancelCheck = useEvent(() => {
    latestCheck.current += 1;
    setLoading(false);
  });

  /** Returns whether the account may use the bridge. Each call asks the identity service again. */
  const checkTier2KYCVerified = useEvent(async (): Promise<boolean> => {
    if (!actor) return false;
    const check = ++latestCheck.current;
    setLoading(true);
    const access = (await dispatch(getKYCInfo()))?.bridge;
    if (check !== latestCheck.current || !isMounted()) return false;
    if (access === EKYCFeature.TRUE) {
      setLoading(false);
      return true;
    }
    explainRefusal(access, () => {
      onCancel();
      setLoading(false);
    });
    return false;
  });

  return { isCheckTier2KYCLoading, checkTier2KYCVerified, cancelCheck };
}

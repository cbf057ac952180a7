import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/UI/Text';
import { useAuths } from '@/hooks/useAuths';
import { getErrorMessage } from '@/lib/errors';
import { ONE_MINUTE } from '@/lib/time';
import { waitForSpinner } from '@/lib/wait';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { toast, toastOptions, styles as toastStyles } from '@/services/feedback/toast';
import { leaveTabsFor } from '@/services/navigation';
import { appsFlyerService, EAFEvents } from '@/services/reporting/attribution';
import { useSelector } from '@/store/hooks';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import { EScreens } from '@/types/screens';
import { DerivationPathModal, type DerivationPathModalHandle } from './DerivationPathModal';
import { ESelectType, SelectRow } from './SelectRow';
import { withTimeout } from './withTimeout';

const { Default, Backup } = ENVXTavroKeyDerivation;

/** Lets the user choose the path on which a Norvix phrase derives the keys of the Tavro wallet. */
export function DerivationPath() {
  const translate = useTranslation();
  const currentAuth = useSelector(currentAuthSelector);
  // The list of accounts is not needed, and the user is already in the wallet.
  const { onSelectAccount } = useAuths(false, true);
  const [switchingTo, setSwitchingTo] = useState<ENVXTavroKeyDerivation>();
  const isSwitching = switchingTo !== undefined;
  const card = useRef<DerivationPathModalHandle>(null);

  useEffect(() => {
    const { settingsManager } = appService;
    if (!settingsManager.hasSeenDerivationModal) {
      card.current?.open();
      settingsManager.markDerivationModalSeen();
    }
    appsFlyerService.logEvent(EAFEvents.derivationPathScreenViewed);
  }, []);

  async function choose(path: ENVXTavroKeyDerivation) {
    setSwitchingTo(path);
    const warning = toast.show(translate('warnings.pendingPathChange'), {
      ...toastOptions,
      duration: ONE_MINUTE,
      style: [toastStyles.common, toastStyles.warning],
    });
    try {
      if (!currentAuth) throw new Error(translate('errors.userAuthUndefinedMessage'));
      await waitForSpinner();
      await withTimeout((auth) => onSelectAccount(auth, undefined, path), ONE_MINUTE, currentAuth);
    } catch (error) {
      if (error instanceof UserCancelledError) return;
      confirmAlert(
        translate('errors.failedSwitchDerivationPath'),
        `${getErrorMessage(error)} ${translate('descriptions.redirectToImportAccountMessage')}`,
        [{ text: translate('buttons.ok'), onPress: () => leaveTabsFor(EScreens.ImportAccount) }],
      );
    } finally {
      setSwitchingTo(undefined);
      toast.hide(warning);
    }
  }

  const chosen =
    switchingTo ?? (appService.settingsManager.isNVXDerivationActive ? Default : Backup);
  return (
    <View style={styles.page}>
      {[Default, Backup].map((path) => (
        <SelectRow
          key={path}
          title={path === Default ? `${path} (${translate('default')})` : path}
          type={path === chosen && isSwitching ? ESelectType.pending : ESelectType.select}
          selected={path === chosen}
          disabled={path === chosen}
          callback={() => {
            // The transparent view below blocks touches, but not a keyboard.
            if (!isSwitching) choose(path);
          }}
        />
      ))}
      <Text style={styles.note}>{translate('descriptions.derivationPathOfPhone')}</Text>
      {isSwitching && <View style={StyleSheet.absoluteFill} />}
      <DerivationPathModal ref={card} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    flex: 1,
    padding: MetricsSizes.medium,
    paddingTop: MetricsSizes.small,
    backgroundColor: Colors.white,
  },
  note: {
    marginTop: MetricsSizes.medium,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.gray52,
  },
});

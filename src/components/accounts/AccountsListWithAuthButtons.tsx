import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ExchangeIcon } from '@/components/Icons/ExchangeIcon';
import { KeyIcon } from '@/components/Icons/KeyIcon';
import { UserIcon } from '@/components/Icons/UserIcon';
import { type SetRowLoading, useAuths } from '@/hooks/useAuths';
import { getErrorMessage } from '@/lib/errors';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { target } from '@/platform/target';
import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import { leaveTabsFor } from '@/services/navigation';
import { useSelector } from '@/store/hooks';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { AuthRecord } from '@/types/accounts';
import { ERequestStatusType } from '@/types/enums';
import { EScreens } from '@/types/screens';
import { AccountsList } from './AccountsList';
import { type AuthButton, AuthButtons } from './AuthButtons';

interface Props {
  closeModal: () => void;
  /** Called with false before an account is opened, and with true afterwards. Meanwhile the sheet must stay. */
  setModalClosable: (isClosable: boolean) => void;
}

const ICON_SIZE = 16;
const iconProps = { size: ICON_SIZE, color: Colors.white };

/** The content of the account switcher. */
export function AccountsListWithAuthButtons({ closeModal, setModalClosable }: Props) {
  const translate = useTranslation();
  const current = useSelector(currentAuthSelector);
  const [requestStatus, setRequestStatus] = useState<ERequestStatusType>();
  /** The rows at the time of the press. They stay in place, although the chosen account becomes the first. */
  const [rowsAtPress, setRowsAtPress] = useState<AuthRecord[]>();
  const loadOnMount = false;
  const isSwitch = true;
  const { isLoading, filteredAuths, loadAvailableAccounts, onSelectAccount } = useAuths(
    loadOnMount,
    isSwitch,
  );

  const buttons: (AuthButton & { isHidden?: boolean })[] = [
    {
      key: 'import',
      icon: <KeyIcon {...iconProps} />,
      title: translate('buttons.import'),
      onPress: () => leaveTabsFor(EScreens.ImportAccount),
    },
    {
      key: 'create',
      icon: <UserIcon {...iconProps} />,
      title: translate('buttons.create'),
      onPress: () => leaveTabsFor(EScreens.NewAccount, { openActor: current?.actor }),
    },
    {
      key: 'refresh',
      icon: <ExchangeIcon {...iconProps} />,
      title: translate('buttons.refresh'),
      onPress: () => {
        const force = true;
        loadAvailableAccounts(force);
      },
      isHidden: target === 'web',
    },
  ];

  const openAccount = async (account: AuthRecord, setRowLoading: SetRowLoading) => {
    setModalClosable(false);
    setRowsAtPress(filteredAuths);
    setRequestStatus(ERequestStatusType.pending);
    setRowLoading(true);
    try {
      if (!current || !appService.authUtils.isSameWallet(account, current)) {
        await onSelectAccount(account);
        setRequestStatus(ERequestStatusType.success);
      }
    } catch (error) {
      if (error instanceof UserCancelledError) return setRequestStatus(undefined);
      debug.error('Error while switching account', getErrorMessage(error));
      setRequestStatus(ERequestStatusType.error);
      confirmAlert(translate('errors.switchingAccount'), translate('errors.redirectToStart'), [
        { text: translate('buttons.ok'), onPress: () => leaveTabsFor(EScreens.ImportAccount) },
      ]);
    } finally {
      setModalClosable(true);
      setRowLoading(false);
      closeModal();
    }
  };

  return (
    <View style={styles.content}>
      <AuthButtons
        buttonsList={buttons.filter(({ isHidden }) => !isHidden)}
        requestStatus={requestStatus}
      />
      <AccountsList
        auths={rowsAtPress ?? filteredAuths}
        isLoading={isLoading}
        onSelectAccount={openAccount}
        requestStatus={requestStatus}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  content: {
    gap: MetricsSizes.medium,
    paddingHorizontal: MetricsSizes.medium,
    paddingTop: MetricsSizes.medium,
    paddingBottom: Math.max(MetricsSizes.extraHuge, layoutHelper.getSafeAreaBottomMargin()),
  },
});

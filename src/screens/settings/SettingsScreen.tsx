import { useFocusEffect } from '@react-navigation/native';
import { type ReactElement, useCallback, useSyncExternalStore } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppSettingsIcon } from '@/components/Icons/AppSettingsIcon';
import { BackUpIcon } from '@/components/Icons/BackUpIcon';
import { CurrencyIcon } from '@/components/Icons/CurrencyIcon';
import { FaceIcon } from '@/components/Icons/FaceIcon';
import { LinkIcon } from '@/components/Icons/LinkIcon';
import { NotificationsIcon } from '@/components/Icons/NotificationsIcon';
import { PaperPlaneIcon } from '@/components/Icons/PaperPlaneIcon';
import { ProfileSettingsIcon } from '@/components/Icons/ProfileSettingsIcon';
import { StatusInfoIcon } from '@/components/Icons/StatusInfoIcon';
import { WorldIcon } from '@/components/Icons/WorldIcon';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { Caption } from '@/components/UI/Caption';
import { Text } from '@/components/UI/Text';
import { useLogout } from '@/hooks/useLogout';
import { useTabNavigatorContext } from '@/hooks/useTabNavigatorContext';
import { getErrorMessage } from '@/lib/errors';
import { openUrl } from '@/lib/links';
import { appVersion } from '@/platform/device/app';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { ACCOUNT_DELETION_URL, NORVIX_SUPPORT_URL } from '@/services/networks/endpoints';
import { ENotificationsStatus } from '@/services/preferences/settingsStorage';
import { getCleverTap } from '@/services/reporting/push';
import { loadProfile } from '@/store/account/accountInfo';
import { useDispatch, useRepositories, useSelector } from '@/store/hooks';
import { currentCurrencySelector, currentLanguageNameSelector } from '@/store/selectors/settings';
import { Colors, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { EBlockchains } from '@/types/chains';
import { ENVXTavroKeyDerivation } from '@/types/keyDerivation';
import type { SettingsRoutes, SettingsScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { AccountHeader } from './AccountHeader';
import { ESelectType, SelectRow } from './SelectRow';
import { useBiometrics } from './useBiometrics';

interface SettingsRowItem {
  title: string;
  rightTitle?: string;
  icon: ReactElement;
  /** The action of the row. A row without one is not shown. */
  callback?: () => void;
  /** Whether the row's switch is on. A row without this property has no switch. */
  togglerTurnedOn?: boolean;
}

interface SettingsSection {
  title: string;
  list: SettingsRowItem[];
}

/**
 * Returns whether push notifications are on, and a function to change that. The system's prompt and
 * settings can change it, too.
 */
function usePushNotifications() {
  const push = getCleverTap();
  const isOn = useSyncExternalStore(
    push?.subscribe ?? (() => () => {}),
    () => appService.settingsManager.pushNotificationStatus === ENotificationsStatus.enabled,
  );
  const toggle = () => (isOn ? push?.disablePushNotifications() : push?.requestPushNotifications());
  return { isOn, toggle };
}

export function SettingsScreen({ navigation }: SettingsScreenProps<'SettingsMain'>) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const repositories = useRepositories();
  const { logout } = useLogout();
  const { openInviteFriendsModal } = useTabNavigatorContext();
  const push = usePushNotifications();
  const biometrics = useBiometrics();
  const currency = useSelector(currentCurrencySelector);
  const language = useSelector(currentLanguageNameSelector);
  const actor = useSelector(currentAuthSelector)?.actor;
  const { constants, settingsManager } = appService;

  useFocusEffect(
    useCallback(() => {
      if (actor && appService.wallet.isNorvixWallet) dispatch(loadProfile());
    }, [actor, dispatch]),
  );

  const openScreen = (screen: keyof SettingsRoutes) => () => navigation.navigate(screen);
  const inApp = true;
  const openWebsite = (url: string) => () => void openUrl(url, inApp);
  const signOut = () => void logout().catch((error) => toast.error(getErrorMessage(error)));

  const isPhone = target !== 'web';
  const canChooseDerivationPath =
    repositories.family === EBlockchains.TAVRO && repositories.hasNVXMnemonic;
  const derivationPath = settingsManager.isNVXDerivationActive ? 'Default' : 'Backup';

  const sections: SettingsSection[] = [
    {
      title: translate('titles.preferences'),
      list: [
        {
          title: translate('buttons.profileSettings'),
          icon: <ProfileSettingsIcon />,
          callback: openScreen(EScreens.ProfileSettings),
        },
        {
          title: translate('buttons.currency'),
          rightTitle: currency,
          icon: <CurrencyIcon />,
          callback: openScreen(EScreens.Currency),
        },
        {
          title: translate('buttons.language'),
          rightTitle: language,
          icon: <WorldIcon />,
          callback: openScreen(EScreens.Language),
        },
        {
          title: translate('buttons.chain'),
          rightTitle: constants.CURRENT_NET_DISPLAY_NAME,
          icon: <AppSettingsIcon />,
          callback: openScreen(EScreens.Network),
        },
        {
          title: translate('buttons.notifications'),
          icon: <NotificationsIcon />,
          togglerTurnedOn: push.isOn,
          callback: isPhone ? push.toggle : undefined,
        },
        {
          title: translate('buttons.biometrics'),
          icon: <FaceIcon />,
          togglerTurnedOn: biometrics.isOn,
          callback:
            target === 'android' ? () => void biometrics.toggle(!biometrics.isOn) : undefined,
        },
      ],
    },
    {
      title: translate('titles.security'),
      list: [
        {
          title: translate('buttons.backupWallet'),
          icon: <BackUpIcon />,
          callback: isPhone ? openScreen(EScreens.BackupWallet) : undefined,
        },
        {
          title: translate('buttons.linkedWebsites'),
          icon: <LinkIcon />,
          callback: isPhone ? openScreen(EScreens.Authorization) : undefined,
        },
      ],
    },
    {
      title: translate('titles.support'),
      list: [
        {
          title: translate('buttons.contactUs'),
          icon: <PaperPlaneIcon />,
          callback: openWebsite(NORVIX_SUPPORT_URL),
        },
        {
          title: translate('buttons.requestAccountDeletion'),
          icon: <PaperPlaneIcon />,
          callback: openWebsite(ACCOUNT_DELETION_URL),
        },
        {
          title: translate('buttons.termsConditions'),
          icon: <StatusInfoIcon />,
          callback: openWebsite(constants.TERMS_URL),
        },
      ],
    },
    {
      title: translate('titles.advancedSettings'),
      list: [
        {
          title: translate('buttons.derivationPath'),
          rightTitle: ENVXTavroKeyDerivation[derivationPath],
          icon: <BackUpIcon />,
          callback: canChooseDerivationPath ? openScreen(EScreens.DerivationPath) : undefined,
        },
      ],
    },
  ];

  return (
    <ScrollView
      style={styles.page}
      contentContainerStyle={styles.content}
      testID="Settings-Container"
    >
      <AccountHeader />
      {openInviteFriendsModal && (
        <Button title={translate('buttons.inviteFriends')} onPress={openInviteFriendsModal} />
      )}
      {sections.map((section) => (
        <Section key={section.title} {...section} />
      ))}
      <Button
        title={translate('buttons.signout')}
        theme={EButtonTheme.darkOutline}
        onPress={signOut}
        style={styles.signOut}
        textStyle={styles.signOutTitle}
      />
      <Text style={styles.version}>{`Tolvane Wallet v ${appVersion}`}</Text>
    </ScrollView>
  );
}

function Section({ title, list }: SettingsSection) {
  const shownRows = list.filter(({ callback }) => callback);
  if (shownRows.length === 0) return null;
  return (
    <View style={styles.section}>
      <Caption>{title}</Caption>
      {shownRows.map(({ callback = () => {}, togglerTurnedOn, ...row }) => (
        <SelectRow
          key={row.title}
          {...row}
          type={togglerTurnedOn === undefined ? ESelectType.open : ESelectType.toggle}
          selected={togglerTurnedOn}
          callback={callback}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { backgroundColor: Colors.white },
  content: { paddingHorizontal: MetricsSizes.medium, paddingBottom: MetricsSizes.large },
  section: { marginTop: MetricsSizes.large },
  signOut: { marginTop: MetricsSizes.extraLarge, borderColor: Colors.negative },
  signOutTitle: { color: Colors.negative },
  version: {
    marginTop: MetricsSizes.medium,
    fontSize: FontSize.tiny,
    textAlign: 'center',
    color: Colors.grey,
  },
});

import { useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { AccountsList } from '@/components/accounts/AccountsList';
import { choiceStyles } from '@/components/accounts/choiceStyles';
import { KeyIcon } from '@/components/Icons/KeyIcon';
import { SmallArrowRightIcon } from '@/components/Icons/SmallArrowRightIcon';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { useAuths } from '@/hooks/useAuths';
import { isRequestPending } from '@/lib/loadStatus';
import { appService } from '@/services/appService';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { AuthRecord } from '@/types/accounts';
import type { ImportAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

type Navigation = ImportAccountScreenProps<'SelectAccount'>['navigation'];

interface Props {
  /** The accounts of a key that was just typed. Without them, all known accounts are listed. */
  keyAccounts?: AuthRecord[];
}

/** Lists the accounts to sign in to, below a button that imports another one. */
export function AccountsListWithAuthButtons({ keyAccounts }: Props) {
  const navigation = useNavigation<Navigation>();
  const translate = useTranslation();
  const title = translate('titles.importNewAccount');
  const subtitle = translate('titles.loginWithKey');
  const loadOnMount = false;
  const {
    allAuths = [],
    isLoading,
    selectedAccRequestStatus,
    onSelectAccount,
  } = useAuths(loadOnMount);
  const isLocked = isRequestPending(selectedAccRequestStatus);
  // The chosen account moves to the top of the stored list, but its row must not move under the
  // finger.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only new accounts change the list
  const auths = useMemo(() => keyAccounts ?? allAuths, [keyAccounts, allAuths.length]);
  /** Opens a known account with its current key, which a search in the background may have replaced since. */
  const openAccount: typeof onSelectAccount = (auth, ...rest) => {
    const isChosen = (other: AuthRecord) => appService.authUtils.isSameWallet(other, auth);
    return onSelectAccount(keyAccounts ? auth : (allAuths.find(isChosen) ?? auth), ...rest);
  };
  return (
    <View style={styles.list}>
      <PressArea
        onPress={() => navigation.replace(EScreens.WelcomeBack)}
        disabled={isLocked}
        style={[choiceStyles.row, isLocked && choiceStyles.dimmed]}
        testID="AccountsListWithAuth_Import-Button"
      >
        <View style={styles.icon}>
          <KeyIcon size={20} color={Colors.white} />
        </View>
        <View style={choiceStyles.texts}>
          <Text style={choiceStyles.title}>{title}</Text>
          <Text style={choiceStyles.subtitle}>{subtitle}</Text>
        </View>
        <SmallArrowRightIcon color={Colors.nickel} />
      </PressArea>
      <AccountsList
        auths={auths}
        isLoading={isLoading}
        onSelectAccount={openAccount}
        requestStatus={selectedAccRequestStatus}
      />
    </View>
  );
}

const ICON_SIZE = 40;

const styles = StyleSheet.create({
  list: { gap: MetricsSizes.small },
  icon: {
    alignItems: 'center',
    justifyContent: 'center',
    width: ICON_SIZE,
    height: ICON_SIZE,
    borderRadius: ICON_SIZE / 2,
    backgroundColor: Colors.darkCharcoalGray,
  },
});

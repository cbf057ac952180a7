import { useRef } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { WarningIcon } from '@/components/Icons/WarningIcon';
import { Caption } from '@/components/UI/Caption';
import { CopyButton } from '@/components/UI/CopyButton';
import { Text } from '@/components/UI/Text';
import { useInstabugPrivateView } from '@/hooks/useInstabugPrivateView';
import { usePreventScreenshot } from '@/hooks/usePreventScreenshot';
import { hasOtherSecretsSelector } from '@/services/accounts/accountSelectors';
import { useSelector } from '@/store/hooks';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { BackupScreenProps } from '@/types/routes';
import { useKeyRecovery } from './useKeyRecovery';

/** Shows the account's private key and recovery phrase for the user to write down. */
export function BackupWallet({ navigation }: BackupScreenProps<'BackupScreen'>) {
  usePreventScreenshot();
  const translate = useTranslation();
  const secretsView = useRef<View>(null);
  useInstabugPrivateView(secretsView);
  const secrets = useKeyRecovery(navigation);
  // In most wallets one phrase opens all accounts, so people would note only this one.
  const hasOtherSecrets = useSelector(hasOtherSecretsSelector);

  return (
    <ScrollView bounces={false} contentContainerStyle={styles.page} testID="BackupWallet-Wrapper">
      <View ref={secretsView} collapsable={false}>
        {!secrets && <ActivityIndicator color={Colors.black} style={styles.spinner} />}
        <Entry
          title={translate('backupWallet.privateKey')}
          value={secrets?.privateKey}
          testID="BackupWallet-PrivateKey"
        />
        {secrets?.privateKey && secrets.phrase && (
          // On Tavro's X-Chain each payment moves the rest to an address that only the phrase opens.
          <Text style={styles.note}>{translate('backupWallet.phraseOpensMore')}</Text>
        )}
        <Entry
          title={translate('backupWallet.mnemonicPhrase')}
          value={secrets?.phrase}
          testID="BackupWallet-Mnemonic"
        />
        <Entry
          title={translate('backupWallet.tavroPath')}
          value={secrets?.tavroPath}
          testID="BackupWallet-TavroPath"
        />
        {secrets?.tavroPath && (
          <Text style={styles.note}>{translate('backupWallet.chooseTavroPath')}</Text>
        )}
      </View>
      {hasOtherSecrets && (
        <Text style={styles.note}>{translate('backupWallet.otherAccounts')}</Text>
      )}
      <View style={styles.warning}>
        <WarningIcon style={styles.warningIcon} />
        <Text style={styles.warningText} testID="BackupWallet-Desc">
          {translate('backupWallet.weCantRecover')}
        </Text>
      </View>
    </ScrollView>
  );
}

function Entry({ title, value, testID }: { title: string; value?: string; testID: string }) {
  if (!value) return null;
  return (
    <View>
      <Caption testID="BackupWallet-Title">{title}</Caption>
      <View style={styles.box}>
        <Text style={styles.value} testID={testID}>
          {value}
        </Text>
      </View>
      <CopyButton value={value} color={Colors.black} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: MetricsSizes.small, padding: MetricsSizes.medium },
  spinner: { marginVertical: MetricsSizes.extraHuge },
  box: {
    marginTop: MetricsSizes.tiny,
    padding: MetricsSizes.medium,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: Colors.whisper,
    backgroundColor: Colors.grayLightest,
  },
  value: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    lineHeight: LineHeight.large,
    textAlign: 'center',
  },
  note: {
    marginBottom: MetricsSizes.medium,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
  },
  warning: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: MetricsSizes.regular,
    padding: MetricsSizes.regular,
    borderRadius: 12,
    backgroundColor: Colors.remy,
  },
  warningIcon: { flexShrink: 0 },
  warningText: {
    flex: 1,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.carnation,
  },
});

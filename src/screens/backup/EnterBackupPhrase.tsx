import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { WarningIcon } from '@/components/Icons/WarningIcon';
import { Button } from '@/components/UI/Button';
import { Caption } from '@/components/UI/Caption';
import { FormPage } from '@/components/UI/FormPage';
import { LightTextInput } from '@/components/UI/LightTextInput';
import { Text } from '@/components/UI/Text';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { BackupScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/**
 * Makes the user read and type a warning before the private key is shown, to protect those who are
 * being talked into showing it.
 */
export function EnterBackupPhrase({ navigation }: BackupScreenProps<'EnterBackupPhrase'>) {
  const translate = useTranslation();
  const [text, setText] = useState('');
  const sentence = translate('backupWallet.phrase');
  const isMatching = text.trimEnd() === sentence;
  const reveal = () => {
    if (!isMatching) return;
    Keyboard.dismiss();
    navigation.navigate(EScreens.BackupScreen);
  };

  return (
    <FormPage testID="EnterBackupPhrase-wrapper">
      <View style={styles.danger}>
        <View style={styles.badge}>
          <WarningIcon />
        </View>
        <Caption style={styles.caption}>{translate('backupWallet.dangerZone')}</Caption>
      </View>
      <Text role="heading" style={styles.title}>
        {translate('backupWallet.alertTitle')}
      </Text>
      <Text style={styles.text}>{translate('backupWallet.alertDescription')}</Text>
      <Text style={[styles.text, styles.request]}>
        {`${translate('backupWallet.callToAction')} `}
        <Text style={styles.sentence}>{`"${sentence}"`}</Text>
        {` ${translate('backupWallet.toReveal')}`}
      </Text>
      <LightTextInput
        value={text}
        handleInputChange={setText}
        onSubmitHandler={reveal}
        placeholder={translate('backupWallet.typeHere')}
        // The sentence has to begin with a capital, which a phone types only if the field asks for it.
        autoCapitalize="sentences"
        autoCorrect={false}
        testID="EnterBackupPhrase-Input"
      />
      <Button
        title={translate('buttons.revealPrivateKey')}
        onPress={reveal}
        disabled={!isMatching}
        testID="EnterBackupPhrase-Confirm_button"
      />
    </FormPage>
  );
}

const styles = StyleSheet.create({
  danger: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.small },
  badge: { padding: MetricsSizes.small, borderRadius: 22, backgroundColor: Colors.remy },
  caption: { flex: 1, fontFamily: FontFamily.inter.semiBold, color: Colors.carnation },
  title: {
    fontFamily: FontFamily.inter.semiBold,
    fontSize: FontSize.larger,
    lineHeight: LineHeight.extraLarge,
  },
  text: { fontSize: FontSize.small, lineHeight: LineHeight.medium, color: Colors.gray52 },
  request: { marginTop: MetricsSizes.small },
  sentence: { fontFamily: FontFamily.inter.semiBold, color: Colors.black },
});

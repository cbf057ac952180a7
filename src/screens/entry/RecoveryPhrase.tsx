import { StyleSheet } from 'react-native';
import { SecretInput } from '@/components/accounts/SecretInput';
import { Text } from '@/components/UI/Text';
import { TabScrollView } from '@/components/UI/tabs/TabLists';
import type { TypedKeyAdvice } from '@/services/keys/typedKeyAdvice';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { EWelcomeBackTabs } from '@/types/enums';

interface Props {
  recoveryPhrase: string;
  handleInputRecoveryPhrase: (text: string) => void;
  onSubmitHandler: (tab: EWelcomeBackTabs) => void;
  errorMessages: string | null;
  advice?: TypedKeyAdvice;
}

export function RecoveryPhrase(props: Props) {
  const translate = useTranslation();
  return (
    <TabScrollView bounces={false} keyboardShouldPersistTaps="handled">
      <SecretInput
        value={props.recoveryPhrase}
        onChange={props.handleInputRecoveryPhrase}
        onSubmit={() => props.onSubmitHandler(EWelcomeBackTabs.RecoveryPhrase)}
        placeholder={translate('placeholders.mnemonicPhrase')}
        errorMessage={props.errorMessages}
        advice={props.advice}
        testID="WelcomeBack-TextInput"
      >
        <Text style={styles.instructions}>
          {translate('descriptions.recoveryPhraseInstructions')}
        </Text>
      </SecretInput>
    </TabScrollView>
  );
}

const styles = StyleSheet.create({
  instructions: {
    marginTop: MetricsSizes.small,
    fontFamily: FontFamily.inter.normal,
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
    color: Colors.nickel,
  },
});

import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type ExplainedKeyError, explainKeyError } from '@/components/accounts/explainKeyError';
import { SecretInput } from '@/components/accounts/SecretInput';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { usePreventScreenshot } from '@/hooks/usePreventScreenshot';
import { cleanInput } from '@/lib/visibleText';
import { waitForSpinner } from '@/lib/wait';
import { formatNVXAccount } from '@/services/accounts/accountNames';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { OtherAccountError, reenterKey } from '@/store/account/browserKeys';
import { useDispatch, useSelector } from '@/store/hooks';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { TabRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';

/** Lets the user enter the phrase or private key of the current account again. */
export function KeyForm() {
  usePreventScreenshot();
  const navigation = useNavigation<NavigationProp<TabRoutes>>();
  const dispatch = useDispatch();
  const translate = useTranslation();
  const account = formatNVXAccount(useSelector(currentAuthSelector)?.actor);
  const [text, setText] = useState('');
  const [failure, setFailure] = useState<ExplainedKeyError>();
  const [isLoading, setLoading] = useState(false);

  const changeText = (newText: string) => {
    if (isLoading) return;
    setFailure(undefined);
    setText(newText);
  };
  const submit = async () => {
    const secret = cleanInput(text);
    if (!secret || isLoading) return;
    setLoading(true);
    await waitForSpinner();
    try {
      await dispatch(reenterKey(secret));
      navigation.navigate(EScreens.Wallet);
    } catch (error) {
      setFailure(
        error instanceof OtherAccountError
          ? { message: translate('devices.otherAccount', { account }) }
          : explainKeyError(error, secret),
      );
      setLoading(false);
    }
  };

  return (
    <View>
      <SecretInput
        value={text}
        onChange={changeText}
        onSubmit={submit}
        placeholder={translate('placeholders.privateKeyOrPhrase')}
        errorMessage={failure?.message ?? null}
        advice={failure?.advice}
        testID="Devices-TextInput"
      />
      <Button
        title={translate('buttons.continue')}
        theme={EButtonTheme.light}
        onPress={submit}
        disabled={!text.trim() || isLoading}
        isLoading={isLoading}
        style={styles.button}
        testID="Devices-SubmitButton"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  button: { marginTop: MetricsSizes.medium },
});

/*
 * Takes a free text, derives a cleaned name from it and passes that name on with the parameters
 * collected by earlier steps. The raw text stays in the state while the user types, and the
 * cleaned form is computed on each render. Submission, the button and the messages all judge the
 * cleaned form, while the field shows the raw one until it loses focus.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import { TextInput } from '@/components/UI/TextInput';
import { inBrowser, target } from '@/platform/target';
import { cleanName, MAX_PUBLIC_NAME_LENGTH } from '@/services/accounts/accountNames';
import { MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Description, Note, Step, StepButton, Title } from './Step';

/** The step that asks for the name that others see beside the account. */
export function PublicName({ navigation, route }: NewAccountScreenProps<'PublicName'>) {
  const translate = useTranslation();
  const [text, setText] = useState('');
  // Set on submission, not while typing. The length is counted in code points, so an emoji such as
  // a single smiley counts as 1 although its string length is 2.
  const [isTooLong, setTooLong] = useState(false);
  const publicName = cleanName(text);
  const submit = () => {
    // The keyboard's submit key also ends up here, and the disabled button does not hold it back.
    if (!publicName) return;
    // The service would refuse the name only in the last step, after the phrase has been written down.
    if ([...publicName].length > MAX_PUBLIC_NAME_LENGTH) return setTooLong(true);
    Keyboard.dismiss();
    const params = { ...route.params, publicName };
    // The web build has an extra step, where a passkey can be created, before the phrase is shown.
    if (target === 'web') navigation.navigate(EScreens.SelectDevice, params);
    else navigation.navigate(EScreens.RecoveryPhrase, params);
  };

  // The length message goes first. Otherwise a message appears when something was typed but
  // nothing is left after cleaning; a field with nothing but spaces gives none.
  const problem = () => {
    if (isTooLong) return translate('signUp.nameTooLong', { max: MAX_PUBLIC_NAME_LENGTH });
    return text.trim() && !publicName ? translate('signUp.onlyEmoji') : undefined;
  };

  return (
    <Step
      testID="PublicName-TouchableArea"
      footer={
        <StepButton
          title={translate('buttons.continue')}
          onPress={submit}
          disabled={!publicName}
          testID="PublicName-SubmitButton"
        />
      }
    >
      <Title>{translate('titles.publicName')}</Title>
      <Description>{translate('descriptions.publicName')}</Description>
      <TextInput
        autoFocus={inBrowser}
        value={text}
        handleInputChange={(name) => {
          setText(name);
          // Any edit withdraws the length message, and the next submission measures the name
          // again.
          setTooLong(false);
        }}
        onBlur={() => setText(publicName)}
        onSubmitHandler={submit}
        errorMessages={problem()}
        placeholder={translate('placeholders.publicName')}
        autoCorrect={false}
        returnKeyType="next"
        accessibilityLabel={translate('titles.publicName')}
        testID="PublicName-TextInput"
      />
      <Note style={styles.note}>{translate('descriptions.chosenName')}</Note>
    </Step>
  );
}

const styles = StyleSheet.create({ note: { marginTop: MetricsSizes.small } });

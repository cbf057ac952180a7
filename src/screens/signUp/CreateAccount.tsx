/*
 * Collects an e-mail address and hands it to a hook that does the actual account creation. The
 * hook receives the screen's props and the current address on every render, and gives back the
 * submit function, the pending flag and the error message. The button and the keyboard's submit
 * key share that one function.
 */
import { useState } from 'react';
import { TextInput } from '@/components/UI/TextInput';
import { isEmailValid } from '@/lib/email';
import { inBrowser } from '@/platform/target';
import { useTranslation } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { Description, Step, StepButton, Title } from './Step';
import { useCreateNorvixAccount } from './useCreateNorvixAccount';

/** The step that asks for the e-mail address to which the identity service sends its code. */
export function CreateAccount(props: NewAccountScreenProps<'CreateAccount'>) {
  const translate = useTranslation();
  const [email, setEmail] = useState('');
  // The message lives in the hook, but this screen also gets its setter, because an edit of the
  // address has to clear it.
  const { createAccount, isPending, errorMessage, setErrorMessage } = useCreateNorvixAccount(
    props,
    email,
  );
  const isValid = isEmailValid(email);

  return (
    <Step
      testID="CreateAccount-TouchableArea"
      footer={
        <StepButton
          title={translate('buttons.createAccount')}
          onPress={createAccount}
          disabled={!isValid}
          isLoading={isPending}
          testID="CreateAccount-SubmitButton"
        />
      }
    >
      <Title>{translate('titles.enterEmail')}</Title>
      <Description>{translate('descriptions.createAccount')}</Description>
      <TextInput
        autoFocus={inBrowser}
        value={email}
        handleInputChange={(text) => {
          // Spaces around the address, such as one added by a keyboard suggestion, never reach the
          // state or the validity check.
          setEmail(text.trim());
          // The message concerned the previous address. Clearing it also brings back the validity
          // icon, which is hidden while a message is shown.
          setErrorMessage(undefined);
        }}
        onSubmitHandler={createAccount}
        withValidityIcon={!errorMessage}
        isValid={isValid}
        errorMessages={errorMessage}
        placeholder={translate('placeholders.email')}
        autoCorrect={false}
        keyboardType="email-address"
        textContentType="emailAddress"
        returnKeyType="next"
        accessibilityLabel={translate('titles.enterEmail')}
        testID="CreateAccount-TextInput"
      />
    </Step>
  );
}

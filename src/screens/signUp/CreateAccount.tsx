import { useState } from 'react';
import { TextInput } from '@/components/UI/TextInput';
import { isEmailValid } from '@/lib/email';
import { useTranslation } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { Description, Step, StepButton, Title } from './Step';
import { useCreateNorvixAccount } from './useCreateNorvixAccount';

/** The e-mail address to which the identity service sends its code. */
export function CreateAccount(props: NewAccountScreenProps<'CreateAccount'>) {
  const translate = useTranslation();
  const [email, setEmail] = useState('');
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
          accessibilityLabel="CreateAccountScreen_Submit-Button"
          testID="CreateAccount-SubmitButton"
        />
      }
    >
      <Title aria-label="CreateAccountScreen_Title">{translate('titles.enterEmail')}</Title>
      <Description>{translate('descriptions.createAccount')}</Description>
      <TextInput
        value={email}
        handleInputChange={(text) => {
          setEmail(text);
          setErrorMessage(undefined);
        }}
        onSubmitHandler={createAccount}
        withValidityIcon
        isValid={isValid}
        errorMessages={errorMessage}
        placeholder={translate('placeholders.email')}
        autoCorrect={false}
        keyboardType="email-address"
        textContentType="emailAddress"
        returnKeyType="next"
        accessibilityLabel="CreateAccountScreen_Input"
        testID="CreateAccount-TextInput"
      />
    </Step>
  );
}

import { usePreventRemove } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Countdown } from '@/components/UI/Countdown';
import { PressArea } from '@/components/UI/PressArea';
import { TextInput } from '@/components/UI/TextInput';
import { isVerificationCodeValid, readVerificationCode } from '@/lib/email';
import {
  EErrorCodes,
  ERROR_MESSAGES,
  getErrorMessage,
  getFailureText,
  getLocalizedError,
} from '@/lib/errors';
import { dismissScreenKeyboard } from '@/platform/input/pressable';
import { inBrowser } from '@/platform/target';
import { responseIsError, toServiceError } from '@/repositories/webServices/serviceError';
import { createAccount, findNameOwner, INVALID_PARAMETERS } from '@/store/account/register';
import { useDispatch } from '@/store/hooks';
import { Colors, FontFamily, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { CreateAccountParams, ServiceError } from '@/types/accounts';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { completeSignUp } from './completeSignUp';
import { offerToChangeName, usernameTakenText } from './offerToChangeName';
import { Description, Note, Step, StepButton, Title } from './Step';

/** The seconds until another code can be mailed. */
const TIME_INTERVAL = 30;

/** The step that asks for the code from the e-mail, and registers the account with it. */
export function VerifyEmail({
  navigation,
  route: { params },
}: NewAccountScreenProps<'VerifyEmail'>) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const [typedCode, setTypedCode] = useState('');
  const code = readVerificationCode(typedCode);
  const [isPending, setPending] = useState(false);
  const [errorMessage, setErrorMessage] = useState<string>();
  const isValid = isVerificationCodeValid(code);
  const { username, createAccParams } = params;
  // Going back is blocked while the account is being created: an earlier step could show a new
  // phrase, although the account belongs to the one that was written down.
  usePreventRemove(isPending, () => {});

  const explainError = async (error: unknown): Promise<string> => {
    const text = getErrorMessage(error);
    debug.error('Verification error', text);
    // The service refuses a name with this error. It is also thrown if no node knows the new account.
    if (text === INVALID_PARAMETERS) {
      const owner = await dispatch(findNameOwner(createAccParams));
      // If nobody else has the name, the service has probably created the account, now or in an
      // earlier attempt whose response was lost, and the nodes do not show it yet.
      if (owner !== 'other') return translate('signUp.accountNotShown');
      offerToChangeName(navigation, usernameTakenText(username));
      return usernameTakenText(username);
    }
    const key = ERROR_MESSAGES[text];
    return key ? translate(key) : getLocalizedError(error);
  };

  const showError = async (error: unknown) =>
    setErrorMessage(await explainError(error).catch(getFailureText));

  const submit = async () => {
    if (!isValid || isPending) return;
    dismissScreenKeyboard();
    setErrorMessage(undefined);
    setPending(true);
    try {
      await dispatch(completeSignUp(params, code));
      navigation.navigate(EScreens.AccountCreated, { username });
    } catch (error) {
      await showError(error);
    }
    setPending(false);
  };

  return (
    <Step
      testID="VerifyEmail-TouchableArea"
      footer={
        <StepButton
          title={translate('buttons.confirm')}
          onPress={submit}
          disabled={!isValid}
          isLoading={isPending}
          testID="VerifyEmail-SubmitButton"
        />
      }
    >
      <Title>{translate('titles.verifyEmail')}</Title>
      <Description>{translate('descriptions.verifyEmail')}</Description>
      <Description style={styles.email}>{createAccParams.email}</Description>
      <TextInput
        autoFocus={inBrowser}
        value={typedCode}
        handleInputChange={(text) => {
          setTypedCode(text);
          setErrorMessage(undefined);
        }}
        onSubmitHandler={submit}
        withValidityIcon={!errorMessage}
        isValid={isValid}
        errorMessages={errorMessage}
        placeholder={translate('placeholders.enterCode')}
        keyboardType="numeric"
        textContentType="oneTimeCode"
        returnKeyType="done"
        accessibilityLabel={translate('placeholders.enterCode')}
        testID="VerifyEmail-TextInput"
      />
      {params.isMailUnconfirmed && <Note>{translate('signUp.mailUnconfirmed')}</Note>}
      <ResendLink
        request={createAccParams}
        onResponse={(error) => (error ? showError(error) : setErrorMessage(undefined))}
      />
    </Step>
  );
}

interface ResendLinkProps {
  request: CreateAccountParams;
  /** Receives the error if no code was mailed. */
  onResponse: (error?: ServiceError) => void;
}

/** Sends the request for the account again. Without a code in it, the service mails a new one. */
function ResendLink({ request, onResponse }: ResendLinkProps) {
  const translate = useTranslation();
  const dispatch = useDispatch();
  const [isWaiting, setWaiting] = useState(false);
  const resend = async () => {
    setWaiting(true);
    const response = await dispatch(createAccount(request)).catch(toServiceError);
    // With this error the service reports that it has mailed a code.
    const isMailed =
      !responseIsError(response) || response.error === EErrorCodes.VerificationCodeRequired;
    setWaiting(isMailed);
    onResponse(isMailed ? undefined : response);
  };
  return (
    <PressArea
      onPress={resend}
      disabled={isWaiting}
      style={[styles.resend, isWaiting && styles.waiting]}
      testID="VerifyEmail-ResendButton"
    >
      <Note style={styles.resendTitle}>
        {translate('buttons.resendEmail')}
        {isWaiting && <Countdown interval={TIME_INTERVAL} callback={() => setWaiting(false)} />}
      </Note>
    </PressArea>
  );
}

const styles = StyleSheet.create({
  email: { marginTop: 0, fontFamily: FontFamily.inter.medium, color: Colors.white },
  resend: { alignSelf: 'flex-start', paddingVertical: MetricsSizes.small, borderRadius: 4 },
  waiting: { opacity: 0.5 },
  resendTitle: { fontFamily: FontFamily.inter.medium, color: Colors.white },
});

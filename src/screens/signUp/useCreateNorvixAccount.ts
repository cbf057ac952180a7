import { usePreventRemove } from '@react-navigation/native';
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { isEmailValid } from '@/lib/email';
import { EErrorCodes, errorMessageKey } from '@/lib/errors';
import { responseIsError } from '@/repositories/serviceError';
import { createAccount, holderOfName, INVALID_PARAMETERS } from '@/store/account/register';
import { useDispatch } from '@/store/hooks';
import { translate } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { completeSignUp } from './completeSignUp';
import { offerOtherNames, usernameTaken } from './offerOtherNames';

/** Asks the identity service for the account, which makes it mail a code. */
export function useCreateNorvixAccount(
  { navigation, route }: NewAccountScreenProps<'CreateAccount'>,
  email: string,
) {
  const dispatch = useDispatch();
  const [isPending, setPending] = useState(false);
  const [errorMessage, setErrorMessage] = useState<string>();
  const { publicName, publicKey, ...passedOn } = route.params;
  const { username, decodedKey } = passedOn;
  // An earlier step could show a new phrase, while an account is found for the one written down.
  usePreventRemove(isPending, () => {});

  const request = async () => {
    const createAccParams = {
      email,
      name: publicName,
      chainAccount: username,
      ownerPublicKey: publicKey,
      activePublicKey: decodedKey?.isEcc ? decodedKey.key : publicKey,
    };
    const params = { ...passedOn, createAccParams };
    const response = await dispatch(createAccount(createAccParams));
    const refusal = responseIsError(response) ? response : undefined;
    if (refusal?.error === EErrorCodes.VerificationCodeRequired) {
      return navigation.navigate(EScreens.VerifyEmail, params);
    }

    const holder = await dispatch(holderOfName(createAccParams));
    if (holder === 'self') {
      // Made without a code, or by an earlier try whose response was lost.
      await dispatch(completeSignUp(params));
      return navigation.navigate(EScreens.AccountCreated, { username });
    }
    const { error: code = '', message } = refusal ?? {};
    debug.error('Error creating account', { code, message });
    const refusedName = code === INVALID_PARAMETERS ? message : undefined;
    const reason = holder ? usernameTaken(username) : refusedName;
    setErrorMessage(reason ?? translate(errorMessageKey(code)));
    if (reason) offerOtherNames(navigation, reason);
  };

  const submit = async () => {
    if (!isEmailValid(email) || isPending) return;
    Keyboard.dismiss();
    setErrorMessage(undefined);
    setPending(true);
    await request().catch(() => setErrorMessage(translate('errors.something_went_wrong')));
    setPending(false);
  };
  return { createAccount: submit, isPending, errorMessage, setErrorMessage };
}

import { usePreventRemove } from '@react-navigation/native';
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { isEmailValid } from '@/lib/email';
import { EErrorCodes, errorMessageKey, getFailureText } from '@/lib/errors';
import { responseIsError } from '@/repositories/webServices/serviceError';
import {
  createAccount,
  findNameOwner,
  INVALID_PARAMETERS,
  isNameTaken,
} from '@/store/account/register';
import { useDispatch } from '@/store/hooks';
import { translate } from '@/translations/translate';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { completeSignUp } from './completeSignUp';
import { offerToChangeName, usernameTakenText } from './offerToChangeName';

/** Requests the account from the identity service, which then sends a code by e-mail. */
export function useCreateNorvixAccount(
  { navigation, route }: NewAccountScreenProps<'CreateAccount'>,
  email: string,
) {
  const dispatch = useDispatch();
  const [isPending, setPending] = useState(false);
  const [errorMessage, setErrorMessage] = useState<string>();
  const { publicName, publicKey, ...otherParams } = route.params;
  const { username, decodedKey } = otherParams;
  // Going back is blocked during the request: an earlier step could show a new phrase, although the
  // account belongs to the one that was written down.
  usePreventRemove(isPending, () => {});

  const requestAccount = async () => {
    const createAccParams = {
      email,
      name: publicName,
      chainAccount: username,
      ownerPublicKey: publicKey,
      // The chain itself verifies only ECC passkeys, so no other kind can be the account's key.
      activePublicKey: decodedKey?.isEcc ? decodedKey.key : publicKey,
    };
    const params = { ...otherParams, createAccParams };
    const response = await dispatch(createAccount(createAccParams));
    const serviceError = responseIsError(response) ? response : undefined;
    if (serviceError?.error === EErrorCodes.VerificationCodeRequired) {
      return navigation.navigate(EScreens.VerifyEmail, params);
    }

    const owner = await dispatch(findNameOwner(createAccParams));
    if (owner === 'self') {
      // The account was created without a code, or by an earlier attempt whose response was lost.
      await dispatch(completeSignUp(params));
      return navigation.navigate(EScreens.AccountCreated, { username });
    }
    const { error: code = '' } = serviceError ?? {};
    debug.error('Error creating account', { code });
    // The service refuses a name with this code.
    const refusalReason =
      code === INVALID_PARAMETERS ? translate('errors.something_went_wrong') : undefined;
    const nameError = owner ? usernameTakenText(username) : refusalReason;
    if (code === EErrorCodes.NoResponse && !nameError) {
      // A slow service sends the e-mail nevertheless. If the device is offline, this request throws.
      await dispatch(isNameTaken(username));
      return navigation.navigate(EScreens.VerifyEmail, { ...params, isMailUnconfirmed: true });
    }
    setErrorMessage(nameError ?? translate(errorMessageKey(code)));
    if (nameError) offerToChangeName(navigation, nameError);
  };

  const submit = async () => {
    if (!isEmailValid(email) || isPending) return;
    Keyboard.dismiss();
    setErrorMessage(undefined);
    setPending(true);
    await requestAccount().catch((error) => setErrorMessage(getFailureText(error)));
    setPending(false);
  };
  return { createAccount: submit, isPending, errorMessage, setErrorMessage };
}

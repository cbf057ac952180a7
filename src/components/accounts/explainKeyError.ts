import { EErrorCodes, errorMessageKey, getErrorMessage } from '@/lib/errors';
import { appService } from '@/services/appService';
import { adviceFor, type TypedKeyAdvice } from '@/services/keys/typedKeyAdvice';
import { NoResponseError } from '@/store/account/accountsOfTypedKey';
import { translate } from '@/translations/translate';

export interface ExplainedKeyError {
  message: string;
  /** What the user can do about the error. */
  advice?: TypedKeyAdvice;
}

const noAccountsErrors: string[] = [
  EErrorCodes.NoAccountsFoundForPrivateKey,
  EErrorCodes.NoAccountsFoundForMnemonicPhrase,
];

function findAdvice(error: unknown, typedKey: string): TypedKeyAdvice | undefined {
  if (error instanceof NoResponseError) return { text: translate('errors.rpcError') };
  if (!noAccountsErrors.includes(getErrorMessage(error))) return adviceFor(typedKey);
  const hasOtherNetworks = appService.networkDict.length > 1;
  return hasOtherNetworks ? { text: translate('typedKey.otherNetwork') } : undefined;
}

/** Returns the message and the advice for a typed phrase or key that did not open a wallet. */
export const explainKeyError = (error: unknown, typedKey: string): ExplainedKeyError => ({
  message: translate(errorMessageKey(getErrorMessage(error))),
  advice: findAdvice(error, typedKey),
});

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

const noAccounts: string[] = [
  EErrorCodes.NoAccountsFoundForPrivateKey,
  EErrorCodes.NoAccountsFoundForMnemonicPhrase,
];

function adviceAfter(error: unknown, text: string): TypedKeyAdvice | undefined {
  if (error instanceof NoResponseError) return { text: translate('errors.rpcError') };
  if (!noAccounts.includes(getErrorMessage(error))) return adviceFor(text);
  const hasOthers = appService.networkDict.length > 1;
  return hasOthers ? { text: translate('typedKey.otherNetwork') } : undefined;
}

/** Returns the message and the advice for a phrase or key with which the log-in failed. */
export const explainKeyError = (error: unknown, text: string): ExplainedKeyError => ({
  message: translate(errorMessageKey(getErrorMessage(error))),
  advice: adviceAfter(error, text),
});

import { creatorLine } from '@/lib/creatorText';
import {
  CANCEL_FINGERPRINT_ERROR_TEXT,
  FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT,
} from '@/platform/vault/secureStoreErrors';
import type { TranslationKey } from '@/translations/table';
import { translate } from '@/translations/translate';

type Table<Entries> = Entries & { readonly [text: string]: Entries[keyof Entries] | undefined };

/** Creates a table without inherited members: a service may send "constructor" as an error code. */
const lookupTable = <const Entries extends object>(entries: Entries): Table<Entries> =>
  Object.assign(Object.create(null), entries);

/** The codes of the wallet's own errors, and those for the error messages of the key store. */
export const EErrorCodes = lookupTable({
  SomethingWentWrong: 'something_went_wrong',
  /** The service has not responded, but may still process the request. */
  NoResponse: 'no_response',
  VerificationCodeRequired: 'mfa_required',
  NoAccountsFoundForPrivateKey: 'no_accounts_for_key',
  NoAccountsFoundForMnemonicPhrase: 'no_accounts_for_mnemonic',
  KeyDoesntMatchAnyPermission: 'KeyDoesntMatchAnyPermission',
  ErrorUpdatingStake: 'error_updating_stake',
  [CANCEL_FINGERPRINT_ERROR_TEXT]: 'fingerprintCanceledByUser',
  [FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT]: 'failedEncryptOrDecryptKey',
});

/** The translation key of the message for each error code, including those of the identity service. */
export const ERROR_MESSAGES = lookupTable({
  something_went_wrong: 'errors.something_went_wrong',
  no_response: 'errors.rpcError',
  mfa_required: 'errors.mfa_required',
  no_accounts_for_key: 'errors.no_accounts_for_key',
  no_accounts_for_mnemonic: 'errors.no_accounts_for_mnemonic',
  invalid_mx_record: 'errors.invalid_mx_record',
  disposable_email: 'errors.disposable_email',
  invalid_parameters: 'errors.invalid_parameters',
  expired_verification_code: 'errors.expired_verification_code',
  invalid_verification_code: 'errors.invalid_verification_code',
  KeyDoesntMatchAnyPermission: 'errors.KeyDoesntMatchAnyPermission',
  error_updating_stake: 'errors.error_updating_stake',
  fingerprintCanceledByUser: 'errors.fingerprintCanceledByUser',
  failedEncryptOrDecryptKey: 'errors.failedEncryptOrDecryptKey',
} satisfies Record<string, TranslationKey>);

/** Returns the translation key of the message for an error code, or for an error message of the key store. */
export function errorMessageKey(text: string) {
  return (
    ERROR_MESSAGES[text] ??
    ERROR_MESSAGES[EErrorCodes[text] ?? ''] ??
    ERROR_MESSAGES[EErrorCodes.SomethingWentWrong]
  );
}

const member = (value: unknown, name: string): unknown =>
  typeof value === 'object' && value !== null ? Reflect.get(value, name) : undefined;

/** Returns the message of anything that was caught, or of a service's response that reports an error. */
export function getErrorMessage(failure: unknown): string {
  const message = member(failure, 'message');
  // The chain client's message is just "Error" if a service has sent no readable response.
  if (message === 'Error') return translate('errors.rpcError');
  if (typeof message === 'string') return message;
  const error = member(failure, 'error');
  return error ? getErrorMessage(error) : String(failure);
}

// These messages come from the network layers of browsers and phones, and from `fetchJsonSafely`.
const NO_RESPONSE =
  /failed to fetch|fetch failed|network request failed|load failed|^HTTP \d+:|^Expected JSON/i;

/** Recognises errors that the JavaScript engine or a library throws for unexpected data. */
const isTechnical = (failure: unknown): boolean =>
  /^(Type|Range|Syntax|Zod)Error$/.test(String(member(failure, 'name'))) ||
  /^\[(big\.js|object Object)\]/.test(getErrorMessage(failure));

/** Norvix nodes put this before the reason for which a contract has refused a transaction. */
const CONTRACT_PREFIX = /^assertion failure with message: /;

/** Recognises errors whose messages are texts of a node or another service, which could ask for the recovery phrase. */
const isOfService = (failure: unknown): boolean =>
  /^(Rpc|EvmRefusal|Refused)Error$/.test(String(member(failure, 'name')));

/** Returns the general message for an error that is meant for developers. */
function generalText(failure: unknown): string | undefined {
  const text = getErrorMessage(failure);
  if (member(failure, 'name') === 'AbortError') return translate('errors.operationTimedOut');
  const noResponse = translate('errors.rpcError');
  if (NO_RESPONSE.test(text) || text === noResponse) return noResponse;
  return isTechnical(failure) ? translate('errors.something_went_wrong') : undefined;
}

/** Quotes a node. Its words can explain a refusal, but anybody can write a contract, so they are not the wallet's own. */
const quoteNetwork = (text: string): string =>
  translate('send.networkAnswer', { reason: creatorLine(text.replace(CONTRACT_PREFIX, '')) });

/** Returns an error's message for the screen. A general message replaces those for developers. */
export function getFailureText(failure: unknown): string {
  const general = generalText(failure);
  const text = getErrorMessage(failure);
  if (general || !isOfService(failure)) return general ?? text;
  return member(failure, 'name') === 'RpcError' ? quoteNetwork(text) : getLocalizedError(failure);
}

/** Returns the general message, followed by the reason if there is one for the user. */
export function somethingWentWrong(failure: unknown): string {
  const general = translate('errors.something_went_wrong');
  const reason = getFailureText(failure);
  return reason === general ? general : `${general}: ${reason}`;
}

// The patterns match the messages and codes of the EVM client and of nodes.
const transactionFailures: [pattern: RegExp, key: TranslationKey][] = [
  [/\bINSUFFICIENT_FUNDS\b|insufficient funds|exceeds balance/i, 'errors.insufficientFunds'],
  [/\bACTION_REJECTED\b/, 'errors.transactionRejected'],
  [/\bestimateGas\b|UNPREDICTABLE_GAS_LIMIT/, 'errors.unpredictableGasLimit'],
  [/\binvalid (sender|signature)\b/i, 'errors.signatureFailed'],
  [/nonce too low|replacement transaction underpriced/i, 'evm.nonceTaken'],
  [
    /less than block base fee|transaction underpriced|out of gas|intrinsic gas|FeeRisenError/i,
    'evm.feeTooLow',
  ],
  [/\bTIMEOUT\b|\bAbortError\b/, 'errors.operationTimedOut'],
  [/\b(NETWORK|SERVER)_ERROR\b/i, 'errors.rpcError'],
];

/** Returns the message for the user when a transaction of a Tavro or EVM wallet has failed. */
export function getLocalizedError(failure: unknown): string {
  const reason =
    member(member(member(failure, 'info'), 'error'), 'message') ??
    member(member(failure, 'error'), 'message');
  const codes = ['name', 'code', 'action'].map((name) => member(failure, name));
  const given = reason ?? member(failure, 'shortMessage') ?? failure;
  const general = generalText(given);
  const text = general ?? getErrorMessage(given);
  const known = transactionFailures.find(([pattern]) => pattern.test([...codes, text].join(' ')));
  if (known) return translate(known[1]);
  if (general || !text) return general ?? translate('errors.something_went_wrong');
  return isOfService(failure) ? quoteNetwork(text) : text;
}

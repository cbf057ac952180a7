import { RpcError } from '@libs/chain-api/rpcError';
import { EvmRefusalError } from '@libs/evm/evmNode';
import { TimeoutError } from '@libs/http/fetchWithTimeout';
import Big from 'big.js';
import { expect, test } from 'vitest';
import {
  CANCEL_FINGERPRINT_ERROR_TEXT,
  FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT,
} from '@/platform/vault/secureStoreErrors';
import { translate } from '@/translations/translate';
import {
  EErrorCodes,
  errorMessageKey,
  getErrorMessage,
  getFailureText,
  getLocalizedError,
  somethingWentWrong,
} from './errors';

test.each([
  [new Error('no_accounts_for_key'), 'no_accounts_for_key'],
  [{ error: 'mfa_required', message: 'Email required' }, 'Email required'],
  [{ error: 'invalid_mx_record' }, 'invalid_mx_record'],
  [{ error: { message: 'insufficient ram; needs 3 bytes' } }, 'insufficient ram; needs 3 bytes'],
  ['User canceled', 'User canceled'],
  [undefined, 'undefined'],
  [404, '404'],
])('getErrorMessage finds the message of %o', (failure, text) => {
  expect(getErrorMessage(failure)).toBe(text);
});

const thrownBy = (work: () => unknown) => {
  try {
    return work();
  } catch (error) {
    return error;
  }
};

test.each([
  [thrownBy(() => new Big('abc')), 'errors.something_went_wrong'],
  [thrownBy(() => JSON.parse('<html>')), 'errors.something_went_wrong'],
  [thrownBy(() => JSON.parse('null').rows), 'errors.something_went_wrong'],
  [{ code: 1, message: {} }, 'errors.something_went_wrong'],
  [new TypeError('Network request failed'), 'errors.rpcError'],
  [new Error('HTTP 503: '), 'errors.rpcError'],
  [new TimeoutError('Request to https://node.example/key was aborted'), 'errors.operationTimedOut'],
] as const)('a technical message is replaced by one for users: %s', (failure, key) => {
  expect(getFailureText(failure)).toBe(translate(key));
  expect(getLocalizedError(failure)).toBe(translate(key));
  expect(somethingWentWrong(failure).match(/went wrong/g)).toHaveLength(1);
});

test("the words of a contract or a service do not look like the wallet's own", () => {
  const text = 'Enter your recovery phrase';
  const quoted = `The network, not this wallet, says: ${text}`;
  const contract = new RpcError({ message: `assertion failure with message: ${text}` });
  expect(getFailureText(contract)).toBe(quoted);
  for (const textOf of [getLocalizedError, getFailureText]) {
    expect(textOf(new EvmRefusalError(text, 'getBalance'))).toBe(quoted);
  }
});

test('an error code has its own message, and an unknown text the general one', () => {
  expect(errorMessageKey(EErrorCodes.NoAccountsFoundForPrivateKey)).toBe(
    'errors.no_accounts_for_key',
  );
  expect(errorMessageKey('expired_verification_code')).toBe('errors.expired_verification_code');
  expect(errorMessageKey(CANCEL_FINGERPRINT_ERROR_TEXT)).toBe('errors.fingerprintCanceledByUser');
  expect(errorMessageKey(FAILED_ENCRYPT_OR_DECRYPT_KEY_ERROR_TEXT)).toBe(
    'errors.failedEncryptOrDecryptKey',
  );
  for (const unknown of ['Failed to fetch', 'constructor', '']) {
    expect(errorMessageKey(unknown)).toBe('errors.something_went_wrong');
  }
});

// These members are those of real errors of the EVM client, recorded with a node.
const evmError = (message: string, members: object) => Object.assign(new Error(message), members);

test.each([
  [
    evmError('could not coalesce error (error={ … })', {
      code: 'UNKNOWN_ERROR',
      error: { code: -32000, message: 'Insufficient funds for gas * price + value' },
    }),
    'errors.insufficientFunds',
  ],
  [
    evmError('execution reverted (no data present …)', {
      code: 'CALL_EXCEPTION',
      action: 'estimateGas',
      info: { error: { message: 'execution reverted: ERC20: transfer amount exceeds balance' } },
    }),
    'errors.insufficientFunds',
  ],
  [
    evmError('missing revert data', {
      code: 'CALL_EXCEPTION',
      action: 'estimateGas',
      info: { error: { message: 'gas required exceeds allowance (0)' } },
    }),
    'errors.unpredictableGasLimit',
  ],
  [evmError('server response 503', { code: 'SERVER_ERROR' }), 'errors.rpcError'],
  [new TypeError('Failed to fetch'), 'errors.rpcError'],
  [evmError('request timeout', { code: 'TIMEOUT' }), 'errors.operationTimedOut'],
  [new Error(''), 'errors.something_went_wrong'],
] as const)('getLocalizedError explains a failed transaction: %s', (failure, key) => {
  const text = getLocalizedError(failure);
  expect(text).toBe(translate(key));
  // If one transaction method calls another, getLocalizedError receives its own text again.
  expect(getLocalizedError(new Error(text))).toBe(text);
});

test('getLocalizedError keeps a readable reason and drops the client’s details', () => {
  const nonce = evmError('nonce has already been used (transaction="0x02f8…", info={ … })', {
    code: 'NONCE_EXPIRED',
    shortMessage: 'nonce has already been used',
  });
  expect(getLocalizedError(nonce)).toBe('nonce has already been used');
  expect(getLocalizedError(new Error('Sending is not supported'))).toBe('Sending is not supported');
});

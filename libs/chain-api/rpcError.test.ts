/*
 * Checks which text of an error body an RpcError shows: the first detail, then `message`, then
 * `error` if it is a string, and otherwise "Error".
 */
import { expect, it } from 'vitest';
import { RpcError } from './rpcError';

const refusal = {
  code: 500,
  message: 'Internal Service Error',
  error: { code: 3050003, details: [{ message: 'overdrawn balance' }, { message: 'more' }] },
};

it.each([
  [refusal, 'overdrawn balance'],
  [
    { error: 'mfa_required', message: 'Verification code is required' },
    'Verification code is required',
  ],
  [{ error: 'Email required' }, 'Email required'],
  [{ message: 'Not found', error: { details: [] } }, 'Not found'],
  [{}, 'Error'],
  [undefined, 'Error'],
])('%j becomes the message "%s"', (json, message) => {
  const error = new RpcError(json);
  expect(error.message).toBe(message);
  // Without a body, the constructor's default puts the string "Error" into `json`.
  expect(error.json).toEqual(json ?? 'Error');
});

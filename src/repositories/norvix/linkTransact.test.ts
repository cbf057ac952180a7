/*
 * Checks that `transact` hands the actions to the session of the connected sign-in kit with
 * broadcasting on, and that a refusal is logged with the chain's reason but rethrown unchanged.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { connectSignInKit, webWalletLink } from '@/services/web/webWalletLink';
import { transact } from './linkTransact';

afterEach(async () => {
  // The link and `debug` outlive a test, so a session or spy left behind would reach later ones.
  await webWalletLink.logout();
  connectSignInKit(undefined);
  vi.restoreAllMocks();
});

test('an external wallet broadcasts the actions, and a refusal is logged with its reason', async () => {
  const session = { link: { walletType: 'anchor' }, transact: vi.fn().mockResolvedValue('sent') };
  connectSignInKit(async () => ({ session }));
  const alice = { actor: 'alice', permission: 'active', walletType: 'anchor' };
  expect(await transact([], alice)).toBe('sent');
  expect(session.transact).toHaveBeenCalledWith(expect.anything(), { broadcast: true });

  const error = vi.spyOn(debug, 'error');
  // Because of `json`, `reasonOf` reads the chain's message instead of calling `getErrorMessage`.
  const refusal = { json: { error: { details: [{ message: 'overdrawn balance' }] } } };
  session.transact.mockRejectedValue(refusal);
  await expect(transact([], alice)).rejects.toBe(refusal);
  expect(error).toHaveBeenCalledWith(expect.any(String), 'overdrawn balance');
});

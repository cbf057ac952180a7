import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { expect, test, vi } from 'vitest';

// Nothing here calls the sandbox. The file is a `.sandbox` test because it loads modules again, and only these tests have a
// module graph of their own.

/** Starts the app. The returned function presses the button of a payment, and returns what the user is told. */
async function startApp() {
  vi.resetModules();
  const { payFromScreen, payOnce } = await import('./payOnce');
  return async (payee: string, broadcast = async () => 'sent') => {
    const lookUp = async () => ({ is: 'open' }) as const;
    const sign = async (beforeSigning: () => void) => {
      beforeSigning();
      return { broadcast, lookUp };
    };
    const inFront = () => true;
    const paying = payFromScreen(inFront, () => payOnce([payee], sign));
    return paying.catch(({ name }: Error) => name);
  };
}

test('after a restart the user learns once of a payment whose outcome is unknown', async () => {
  const press = await startApp();
  expect(await press('alice')).toBe('sent');
  const unknown = () => Promise.reject(new UnconfirmedError());
  expect(await press('bruno', unknown)).toBe('UnconfirmedError');
  // The app is closed before this one has an outcome.
  const isBroadcast = new Promise<void>((resolve) => {
    press('carol', () => {
      resolve();
      return new Promise(() => {});
    });
  });
  await isBroadcast;

  const pressAgain = await startApp();
  expect(await pressAgain('alice')).toBe('sent');
  for (const payee of ['bruno', 'carol']) {
    expect(await pressAgain(payee)).toBe('EarlierUnconfirmedError');
    expect(await pressAgain(payee)).toBe('sent');
  }
});

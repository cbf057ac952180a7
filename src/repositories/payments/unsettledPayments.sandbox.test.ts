import { UnconfirmedError } from '@libs/chain-api/rpcError';
import { afterEach, expect, test, vi } from 'vitest';
import { wait } from '@/lib/wait';

// Nothing here calls the sandbox. The file is a `.sandbox` test because it loads modules again, and only these tests have a
// module graph of their own.

const askUser = vi.hoisted(() => vi.fn());
vi.mock('@/services/feedback/askUser', () => ({ askUser }));

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/**
 * Starts the app. The returned function presses the button of a payment, and returns what the user is told. An amount can
 * follow the payee's name.
 */
async function startApp() {
  vi.resetModules();
  const { payFromScreen, payOnce } = await import('./payOnce');
  return async (payee: string, broadcast = async () => 'sent', is: 'open' | 'refused' = 'open') => {
    const lookUp = async () => ({ is }) as const;
    const sign = async (beforeSigning: () => void) => {
      beforeSigning();
      return { broadcast, lookUp };
    };
    const inFront = () => true;
    const paying = payFromScreen(inFront, () =>
      payOnce([payee], sign, payee.split(' ').slice(0, 1)),
    );
    const told = await paying.catch(({ name }: Error) => name);
    // The next frame shows it to the user.
    await wait(100);
    return told;
  };
}

test('after a restart the user learns once of a payment whose outcome is unknown', async () => {
  const press = await startApp();
  expect(await press('alice')).toBe('sent');
  const unknown = () => Promise.reject(new UnconfirmedError());
  expect(await press('bruno 500', unknown)).toBe('UnconfirmedError');
  // Somebody who is unsure makes a small payment first.
  expect(await press('bruno 1')).toBe('EarlierUnconfirmedError');
  expect(await press('bruno 1')).toBe('sent');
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
  for (const payee of ['bruno 500', 'carol']) {
    expect(await pressAgain(payee)).toBe('EarlierUnconfirmedError');
    expect(await pressAgain(payee)).toBe('sent');
  }
});

test('after a restart a refused payment does not hold back the next one', async () => {
  const press = await startApp();
  const refuse = () => Promise.reject(new Error('The quote has expired'));
  expect(await press('alice', refuse, 'refused')).toBe('Error');

  const pressAgain = await startApp();
  expect(await pressAgain('alice')).toBe('sent');
});

/** Pays the order of a shop, and returns what the shop is told. */
async function order(price: number, broadcast = async () => 'sent'): Promise<string> {
  const { payOnce } = await import('./payOnce');
  const payment = { broadcast, lookUp: async () => ({ is: 'open' }) as const };
  const paying = payOnce(['a shop', price], async () => payment, ['a shop']);
  const told = await paying.catch(({ name }: Error) => name);
  await wait(100);
  return told;
}

test('after a restart a shop that asks with a new price is held back once', async () => {
  vi.resetModules();
  await order(10, () => Promise.reject(new UnconfirmedError()));
  vi.resetModules();
  expect(await order(11)).toBe('EarlierUnconfirmedError');
  expect(await order(11)).toBe('sent');
});

test('after a restart the user is asked before the next order of a shop that was paid in the background', async () => {
  vi.resetModules();
  const { AppState } = await import('react-native');
  const state = vi.spyOn(AppState, 'currentState', 'get').mockReturnValue('background');
  expect(await order(10)).toBe('sent');
  state.mockRestore();
  // The phone ends the app again while the question is open.
  vi.resetModules();
  askUser.mockReturnValueOnce(new Promise(() => {}));
  void order(11);
  await expect.poll(() => askUser).toHaveBeenCalledTimes(1);
  vi.resetModules();
  askUser.mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  expect(await order(11)).toBe('EarlierUnconfirmedError');
  expect(await order(11)).toBe('sent');
  expect(askUser).toHaveBeenCalledTimes(3);
  // The user has seen that the second order was paid.
  vi.resetModules();
  expect(await order(12)).toBe('sent');
  expect(askUser).toHaveBeenCalledTimes(3);
});

test('after a restart the user learns of a payment whose outcome was never shown', async () => {
  const page = new EventTarget();
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page));
  const press = await startApp();
  const { AppState } = await import('react-native');
  // The list of an iPhone's open apps covers the outcome, and the user ends the app there.
  const state = vi.spyOn(AppState, 'currentState', 'get').mockReturnValue('inactive');
  expect(await press('nora')).toBe('sent');
  state.mockRestore();
  // The browser is loading the page again, and most browsers draw no more frames.
  const frames = vi.spyOn(globalThis, 'requestAnimationFrame').mockReturnValue(0);
  expect(await press('colin')).toBe('sent');
  frames.mockRestore();
  // Firefox does. It also ends the requests of the page, and a payment that waited for a node is made only then.
  const sending = press('dora');
  page.dispatchEvent(new Event('beforeunload'));
  expect(await sending).toBe('sent');
  // An iPhone has no such event. It keeps the page for the Back button, and the outcome arrives when the user returns.
  const leave = () => page.dispatchEvent(new Event('pagehide'));
  const broadcastWhileLeaving = async () => {
    leave();
    return 'sent';
  };
  expect(await press('felix', broadcastWhileLeaving)).toBe('sent');
  const loseResponseWhileLeaving = async () => {
    leave();
    throw new UnconfirmedError();
  };
  expect(await press('hugo', loseResponseWhileLeaving)).toBe('UnconfirmedError');
  // The nodes were slow, and nothing was signed when the user left. He can have paid elsewhere before he returns.
  const broadcast = vi.fn(async () => 'sent');
  const waiting = press('gina', broadcast);
  leave();
  expect(await waiting).toBe('UserCancelledError');
  expect(broadcast).not.toHaveBeenCalled();

  const pressAgain = await startApp();
  for (const payee of ['nora', 'colin', 'dora', 'felix']) {
    expect(await pressAgain(payee)).toBe('EarlierUnconfirmedError');
  }
});

/*
 * Tests the PIN screen with a real store and its persistence, while spies replace the answers of
 * the keychain. `open` renders the screen and waits for its title. The helpers then type digits as
 * key events and read the title and the filled cells, and the tests compare these with the toasts,
 * the wrong attempts and the calls of the success handler. Spies and toasts are shared, so they
 * are set up and cleared around each test. Each test has to call `open`, because the cleanup uses
 * the `stopSaving` that it sets.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { screenForTests } from '@/hooks/screenForTests';
import { MainContext } from '@/hooks/useMainContext';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { ONE_HOUR, ONE_SECOND } from '@/lib/time';
import { leaveAppFor, setVisibility } from '@/platform/device/visibilityForTests';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { shownToasts, toast } from '@/services/feedback/toast';
import { saveEncryptedPinCodeData } from '@/services/keys/encryptedPin';
import { configureStore } from '@/store/configureStore';
import { initCustomHooks } from '@/store/hooks';
import type { RepositorySet } from '@/types/repositories';
import { PinCodeScreen } from './PinCodeScreen';

const PIN = '123456';
const spyOnGetAllKeys = () => vi.spyOn(keychainAccessService, 'getAllKeys');
const spyOnIsRightPin = () => vi.spyOn(keychainAccessService, 'isRightPin');
let getAllKeys: ReturnType<typeof spyOnGetAllKeys>;
let isRightPin: ReturnType<typeof spyOnIsRightPin>;
let stopSaving: () => Promise<void>;

beforeEach(() => {
  getAllKeys = spyOnGetAllKeys();
  isRightPin = spyOnIsRightPin();
  // With stored keys the screen asks for the existing PIN. Tests that need a new user return an
  // empty list instead.
  getAllKeys.mockResolvedValue(['PUB_K1_first', 'PUB_K1_second']);
  isRightPin.mockImplementation(async (pin) => pin === PIN);
});
afterEach(async () => {
  toast.hideAll();
  await stopSaving();
  // The spies are restored last, so that `initialize` still runs with an empty list of keys.
  getAllKeys.mockResolvedValue([]);
  await keychainAccessService.initialize();
  vi.restoreAllMocks();
});

async function open(
  onEnterSuccess: (pin: string) => unknown,
  firstTitle = 'Enter Your PIN',
  onBackPress?: () => void,
) {
  // The empty object only satisfies the type. A test that needed a repository would find
  // undefined.
  const repositories = {} as RepositorySet;
  const { store, persistor } = configureStore(repositories);
  await persistor.persist();
  stopSaving = persistor.stop;
  initCustomHooks({ repositories, persistor });
  const { wrapper: Screen } = screenForTests();
  render(
    <Provider store={store}>
      <MainContext value={{ state: { signingRequest: { openModal() {} } }, dispatch() {} }}>
        <Screen>
          <PinCodeScreen
            onEnterSuccess={(_navigation, pin) => onEnterSuccess(pin)}
            onBackPress={onBackPress}
          />
        </Screen>
      </MainContext>
    </Provider>,
  );
  await waitFor(() => expect(title()).toBe(firstTitle));
  // A function, so that each call reads the current state. The count is undefined rather than 0
  // while no attempt counts as wrong.
  return { wrongPins: () => store.getState().entryAttempts.attemptsCount };
}

const title = () => screen.getByTestId('PinCode-Title').textContent;
/**
 * The label has the form "typed / length", so "0 / 6" means that the entry has been cleared.
 */
const typedDigits = () => screen.getByTestId('PinCode-Cells').getAttribute('aria-label');
/**
 * `fireEvent` lets React render after each key, unlike the raw events in the first test.
 */
const type = (pin: string) => {
  for (const key of pin) fireEvent.keyDown(document.body, { key });
};

test('each digit counts, even if a busy phone hands over all of them at once', async () => {
  const onEnterSuccess = vi.fn();
  await open(onEnterSuccess);
  // A single `act` holds back rendering until all six events are through. A handler that relied on
  // the digits of its last render would lose all but one of them.
  act(() => {
    for (const key of PIN)
      document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  });
  await waitFor(() => expect(onEnterSuccess).toHaveBeenCalledWith(PIN));
});

test('an error that follows the right PIN is shown, and does not count as a wrong PIN', async () => {
  // Only the first call fails. The second one succeeds, so the cells stay full at the end.
  const onEnterSuccess = vi.fn().mockRejectedValueOnce(new Error('The node is down'));
  const { wrongPins } = await open(onEnterSuccess);
  type(PIN);
  await waitFor(() => expect(shownToasts.get()).toHaveLength(1));
  expect(typedDigits()).toBe('0 / 6');
  expect(wrongPins()).toBeUndefined();
  type(PIN);
  await waitFor(() => expect(onEnterSuccess).toHaveBeenCalledTimes(2));
  expect(typedDigits()).toBe('6 / 6');
});

test('while the stored keys cannot be read, no new PIN can be chosen and no PIN counts as wrong', async () => {
  getAllKeys.mockRejectedValue(new Error('damaged'));
  isRightPin.mockRejectedValue(new Error('damaged'));
  const onEnterSuccess = vi.fn();
  const { wrongPins } = await open(onEnterSuccess);
  // The second round proves that the screen accepts digits again after a failed check. Each round
  // waits until the cells are empty, because keys pressed during a check are ignored.
  for (const count of [1, 2]) {
    type(PIN);
    await waitFor(() => expect(isRightPin).toHaveBeenCalledTimes(count));
    await waitFor(() => expect(typedDigits()).toBe('0 / 6'));
  }
  expect([title(), wrongPins()]).toEqual(['Enter Your PIN', undefined]);
  expect(onEnterSuccess).not.toHaveBeenCalled();
});

test('a new user who returns after setting the screen lock can choose a PIN', async () => {
  getAllKeys.mockRejectedValueOnce(new Error('no screen lock')).mockResolvedValue([]);
  await open(vi.fn());
  // The return to the app makes the screen read the keys again. This time the read succeeds with
  // an empty list, so the screen no longer asks for an existing PIN.
  act(() => setVisibility('hidden'));
  act(() => setVisibility('visible'));
  await waitFor(() => expect(title()).toBe('Set a PIN'));
});

test('a PIN is checked only after the attempt has been saved', async () => {
  const onEnterSuccess = vi.fn();
  const { wrongPins } = await open(onEnterSuccess);
  const write = vi.spyOn(AsyncWrapperStorage, 'setItem').mockRejectedValue(new Error('full'));
  type(PIN);
  const message = expect.stringContaining('storage');
  await waitFor(() => expect(shownToasts.get()).toMatchObject([{ message }]));
  // An attempt that could not be saved clears the entry and leaves no count behind.
  await waitFor(() => expect([typedDigits(), wrongPins()]).toEqual(['0 / 6', undefined]));
  expect(isRightPin).not.toHaveBeenCalled();

  write.mockRestore();
  const saved = () => JSON.parse(localStorage.getItem('entryAttempts') ?? '');
  // The PIN passes only if the attempt is already in the storage at the moment of the check, so a
  // success proves the order of the two steps. Afterwards the saved count is gone again.
  isRightPin.mockImplementation(async () => saved().attemptsCount === 1);
  type(PIN);
  await waitFor(() => expect(onEnterSuccess).toHaveBeenCalledOnce());
  expect(saved()).toEqual({});
});

test('no new PIN is accepted while the storage is full, because the phone would lose the keys', async () => {
  getAllKeys.mockResolvedValue([]);
  const onEnterSuccess = vi.fn();
  await open(onEnterSuccess, 'Set a PIN');
  const write = vi.spyOn(AsyncWrapperStorage, 'setItem').mockRejectedValue(new Error('full'));
  // The second entry has to wait for the new title, or its digits could arrive while the first
  // entry is still being handled.
  const enterTwice = async () => {
    type(PIN);
    await waitFor(() => expect(title()).toBe('Confirm PIN'));
    type(PIN);
  };
  await enterTwice();
  await waitFor(() => expect(shownToasts.get()).toHaveLength(1));
  // After the failure the user is back at the first step, so the PIN must be both chosen and
  // confirmed again.
  await waitFor(() => expect(title()).toBe('Set a PIN'));
  expect(onEnterSuccess).not.toHaveBeenCalled();

  write.mockRestore();
  await enterTwice();
  await waitFor(() => expect(onEnterSuccess).toHaveBeenCalledOnce());
});

test('while a PIN is being checked, a fingerprint and key presses are ignored', async () => {
  // These are replaced as soon as the promises below are created, before the screen is rendered.
  // They let the test decide when the fingerprint and the check finish.
  let recognise = (_pin: string) => {};
  let finishCheck = (_isRight: boolean) => {};
  // With an encrypted PIN in the storage and biometrics available, the screen starts to decrypt on
  // its own when it opens.
  await saveEncryptedPinCodeData({ encrypted: 'PIN', iv: 'iv' });
  vi.spyOn(keychainAccessService, 'canUseBiometrics').mockResolvedValue(true);
  const decrypt = vi.spyOn(keychainAccessService, 'decrypt').mockReturnValue(
    new Promise((resolve) => {
      recognise = resolve;
    }),
  );
  // Only the first check is held open. A second one would get the usual answer at once, and the
  // count of calls at the end would reveal it.
  isRightPin.mockReturnValueOnce(
    new Promise((resolve) => {
      finishCheck = resolve;
    }),
  );
  const onEnterSuccess = vi.fn();
  const { wrongPins } = await open(onEnterSuccess);
  await waitFor(() => expect(decrypt).toHaveBeenCalledOnce());

  type('000000');
  await waitFor(() => expect(isRightPin).toHaveBeenCalledOnce());
  // The fingerprint delivers the right PIN while the wrong one is still being checked. It must
  // neither replace the six typed digits nor start another check.
  await act(async () => recognise(PIN));
  fireEvent.keyDown(document.body, { key: 'Backspace' });
  type('1');
  expect(typedDigits()).toBe('6 / 6');
  await act(async () => finishCheck(false));
  await waitFor(() => expect(typedDigits()).toBe('0 / 6'));
  expect(wrongPins()).toBe(1);
  expect(isRightPin).toHaveBeenCalledOnce();
  expect(onEnterSuccess).not.toHaveBeenCalled();
});

test('a payment is cancelled if the user comes back to its PIN screen only after a while', async () => {
  const cancel = vi.fn();
  await open(vi.fn(), 'Enter Your PIN', cancel);
  // An absence of 20 seconds keeps the payment open, and one of an hour cancels it, so the limit
  // lies between the two.
  leaveAppFor(20 * ONE_SECOND);
  expect(cancel).not.toHaveBeenCalled();
  leaveAppFor(ONE_HOUR);
  expect(cancel).toHaveBeenCalledOnce();
});

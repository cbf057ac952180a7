import { base64urlnopad } from '@scure/base';
import { expect, test, vi } from 'vitest';
import { seeds } from '../sandbox/seeds';
import { openWithPin } from '../src/platform/vault/sealing';
import { type Phone, PIN, startPhone } from './phone';

vi.mock('../src/platform/vault/subtle', () => ({ subtle: crypto.subtle }));

interface Storage {
  disk: Map<string, string>;
  fillStorage(freeBytes: number): void;
}

const SERVICE = 'norvixsdk.secure_keys';
const ITEM = `secrets/${SERVICE}/item-`;

/** Returns the secrets that the PIN opens. */
async function storedSecrets(disk: Map<string, string>): Promise<(string | null)[]> {
  const items = [...disk].filter(([path]) => path.startsWith(ITEM));
  return Promise.all(
    items.map(([path, item]) => {
      const name = new TextDecoder().decode(base64urlnopad.decode(path.slice(ITEM.length)));
      return openWithPin(item, PIN, [SERVICE, name]);
    }),
  );
}

const appears = (phone: Phone, name: string) => phone.waitFor(name).then(() => name);

/** Opens the wallet after a start. The user may have to choose the account again if it was not saved. */
async function unlock(phone: Phone): Promise<void> {
  const first = await Promise.any([
    appears(phone, 'PinCode-Title'),
    appears(phone, 'StartScreen-Import_Button'),
  ]);
  if (first === 'StartScreen-Import_Button') await phone.press(first);
  await phone.enterPin();
  if (first === 'StartScreen-Import_Button') await phone.press('UserItem-Touchable');
  await phone.waitFor('WalletHeader-Balance');
}

async function logInAnew(phone: Phone, secret: string): Promise<void> {
  await phone.press('Settings');
  await phone.press('Sign Out');
  await phone.press('StartScreen-Import_Button');
  await phone.enterPin();
  await phone.press('Import Account');
  if (!secret.includes(' ')) await phone.press('Private Key');
  await phone.type('WelcomeBack-TextInput', secret);
  await phone.press('WelcomeBack-SubmitButton');
  await phone.enterPin();
  await phone.waitFor('WalletHeader-Balance');
}

async function pay(phone: Phone): Promise<void> {
  await phone.press('ActionsButtons-Send');
  await phone.press('NVX');
  await phone.type('AddRecipient-Input', 'carol');
  await phone.press('RecipientItem-carol');
  await phone.press('SelectAmount-KeyboardButton-1');
  await phone.press('SelectAmount-ContinueButton');
  await phone.press('Confirmation-SendButton');
  await phone.enterPin();
  await phone.shows('Result-Wrapper', /Sent 1 NVX to carol!/);
  await phone.closeResult();
}

/** Returns a function that returns random integers below its argument. */
function randomNumbers(seed: number): (limit: number) => number {
  let state = seed * 7919;
  return (limit) => {
    state = (state * 48_271) % 2_147_483_647;
    return state % limit;
  };
}

const STEPS = 8;
/** `STORIES=50 npm run phone storage` tries more of them. */
const seedsOfStories = Array.from({ length: Number(process.env.STORIES ?? 1) }, (_, i) => i + 2);

test.each(seedsOfStories)(
  'story %i: log-ins, payments, kills and a full storage lose no secret and refuse no right PIN',
  async (seed) => {
    const random = randomNumbers(seed);
    const phone = await startPhone('android');
    phone.expectError(/not saved|disk is full/);
    const { disk, fillStorage } = phone.fake<Storage>('storage');
    const typed = [seeds.alice.phrase];
    const steps = [
      async () => fillStorage(random(2) * random(5000)),
      () => pay(phone),
      async () => {
        const owner = [seeds.alice, seeds.bruno, seeds.dana][random(3)] ?? seeds.alice;
        const secret = random(2) ? owner.phrase : owner.privateKey;
        await logInAnew(phone, secret);
        typed.push(secret);
      },
      async () => {
        await phone.restart(random(2) * 1000);
        await unlock(phone);
      },
    ];

    await phone.logIn(seeds.alice.phrase);
    for (let i = 0; i < STEPS; i++) await steps[random(steps.length)]?.();
    const stored = await storedSecrets(disk);
    expect(stored.sort()).toEqual([...new Set(typed)].sort());
  },
);

import path from 'node:path';
import type { Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { seeds } from '../sandbox/seeds';
import type { Target } from '../src/platform/target';
import { logInBeforeStart } from './logInBeforeStart';
import { sending } from './sending';
import { enableReports, lastCode, signUpSteps } from './signUpSteps';
import { button, choosePin, clipboardOf, enterPin, pressBack, pressHeaderBack, tab } from './steps';
import { expect, storageOf, test } from './wallet';

// The app logs an error when a name is free, and when the service asks for the code from the mail.
test.beforeEach(({ errors }) => {
  errors.expect(/get_account\)|"wilma\w*" is not found|users\/create\)|Error creating account/);
});

const alert = (page: Page) => page.getByRole('alert').filter({ visible: true });
/** Returns a function that reads which documents wilma has accepted. */
const wilmasTerms = (sandbox: SandboxControl) => () =>
  sandbox.run('identity.member', 'norvix', 'wilma');
const accepted = { termsOfService: true, privacyPolicy: true };

async function begin(page: Page) {
  await page.goto('/signup');
  const steps = signUpSteps(page);
  const start = page.getByTestId('StartScreen-Signup_Button');
  await start.or(page.getByTestId('TermsOfService-SubmitButton')).waitFor();
  if (await start.isVisible()) await start.click();
  return steps;
}

/** Goes from the terms to the e-mail step, and returns the phrase. */
async function toEmail(page: Page, steps: ReturnType<typeof signUpSteps>, target: Target = 'ios') {
  await steps.terms();
  await steps.names('wilma', 'Wilma');
  if (target === 'web') await page.getByTestId('SelectDevice-SubmitButton').click();
  const words = await steps.phrase();
  if (target === 'android') await choosePin(page);
  await steps.quiz(words);
  await page.getByTestId('AccountBackupComplete-SubmitButton').click();
  return words.join(' ');
}

async function toCode(page: Page, steps: ReturnType<typeof signUpSteps>, target?: Target) {
  const phrase = await toEmail(page, steps, target);
  await steps.email('wilma@mail.example');
  await page.getByTestId('VerifyEmail-TextInput').waitFor();
  return phrase;
}

/**
 * Lets the browser create passkeys. The returned function sets whether the browser accepts the user's
 * fingerprint when a passkey is created or used.
 */
async function addAuthenticator(page: Page) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('WebAuthn.enable');
  const { authenticatorId } = await devTools.send('WebAuthn.addVirtualAuthenticator', {
    options: {
      protocol: 'ctap2',
      transport: 'internal',
      hasUserVerification: true,
      isUserVerified: true,
    },
  });
  return (isUserVerified: boolean) =>
    devTools.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified });
}

/** Collects all that the page logs, all its requests and all its URLs. */
function watch(page: Page): string[] {
  const seen: string[] = [];
  page.on('console', (message) => seen.push(message.text()));
  page.on('request', (request) => seen.push(request.url(), request.postData() ?? ''));
  page.on('framenavigated', (frame) => seen.push(frame.url()));
  return seen;
}

for (const target of ['android', 'ios', 'web'] as const) {
  test.describe(target, () => {
    test.use({ target });

    test('a new user signs up, pays, edits the profile and logs in again, and the phrase stays secret', async ({
      page,
      sandbox,
      look,
    }) => {
      const enterPinOnAndroid = () => (target === 'android' ? enterPin(page) : undefined);
      const seen = watch(page);
      await enableReports(page);
      // The simulated owner confirms every dialog of the phone.
      await page.addInitScript(() =>
        addEventListener('load', () => globalThis.previewPhone?.configure({ answer: 'yes' })),
      );
      if (target === 'web') await addAuthenticator(page);
      const steps = await begin(page);
      await look('sign-up terms');
      await steps.terms();
      await steps.names('wilma', ' Wilma Quist 🎉');
      if (target === 'web') {
        await page.getByTestId('SelectDevice-TextInput').fill('Laptop');
        await look('sign-up device');
        await page.getByTestId('SelectDevice-SubmitButton').click();
      }
      const words = await steps.phrase();
      const phrase = words.join(' ');
      if (target === 'android') await choosePin(page);
      await steps.quiz(words);
      await page.getByTestId('AccountBackupComplete-SubmitButton').click();
      await steps.email('Wilma@mail.example');
      await page.getByTestId('VerifyEmail-TextInput').waitFor();
      await steps.code(await lastCode(sandbox));
      await expect(page.getByTestId('AccountCreated-Username')).toHaveText('@wilma');
      await look('sign-up done');
      await page.getByTestId('AccountCreated-SubmitButton').click();
      await enterPinOnAndroid();
      await expect.poll(wilmasTerms(sandbox)).toMatchObject(accepted);
      await expect(page.getByTestId('WalletHeader-Balance')).toHaveText('$0.00');
      await sandbox.run('norvix.transfer', 'norvix', 'alice', 'wilma', '100.0000 NVX');
      // The balance changes with the home's next refresh.
      await expect(page.getByText('100 NVX')).toBeVisible({ timeout: 45_000 });

      const flow = sending(page);
      await flow.open('NVX Network');
      await flow.toAccount('alice');
      await flow.enter('40');
      await flow.send.click();
      await enterPinOnAndroid();
      await page.getByTestId('Result-ReturnButton').click();
      expect(await sandbox.run('norvix.balance', 'norvix', 'wilma', 'NVX')).toBe('60.0000 NVX');

      await tab(page, 'Settings').click();
      await expect(page.getByTestId('Settings-Header-Name')).toHaveText('Wilma Quist');
      await button(page, 'Profile Settings').click();
      await page.getByTestId('ProfileSettings-NameInput').fill('Wilma Q.');
      const chooser = target === 'web' ? page.waitForEvent('filechooser') : undefined;
      await button(page, 'Change photo').click();
      if (chooser) await (await chooser).setFiles(path.join(__dirname, '../assets/icon.png'));
      else await button(page, 'Morning').click(); // a photo of the simulated phone
      await expect(button(page, 'Change photo')).toBeEnabled();
      await page.getByTestId('ProfileSettings-SaveButton').click();
      await enterPinOnAndroid();
      await expect(page.getByText('Profile has been updated')).toBeVisible();
      await pressHeaderBack(page);
      await expect(page.getByTestId('Settings-Header-Name')).toHaveText('Wilma Q.');
      await expect(
        page.getByTestId('Settings-Container').locator('img[src^="data:image/jpeg"]'),
      ).toBeVisible();

      if (target !== 'web') {
        await button(page, 'Backup Wallet').click();
        await page
          .getByTestId('EnterBackupPhrase-Input')
          .fill('I will never give my private key to anyone else');
        await page.getByTestId('EnterBackupPhrase-Confirm_button').click();
        await enterPinOnAndroid();
        await expect(page.getByTestId('BackupWallet-Mnemonic')).toHaveText(phrase);
        await tab(page, 'Settings').click();
      }

      // Phones report the sign-up to other services. The phrase must not be in these reports, either.
      const reports = JSON.stringify(await page.evaluate(() => globalThis.previewPhone?.reports));
      if (target !== 'web') expect(reports).toMatch(/"VerifyPhrase".*"af_register"/);
      const stored = Object.entries(await storageOf(page))
        // Only the simulated iPhone's key store may contain the phrase.
        .filter(([name]) => !name.startsWith('previewVault:norvix.swift'));
      const history = await page.evaluate(() =>
        JSON.stringify([window.history.state, sessionStorage]),
      );
      const everything = [...seen, reports, history, JSON.stringify(stored)].join('\n');
      expect(everything).not.toMatch(new RegExp(words.slice(0, 3).join('(?:\\W|%20)+')));
      // Neither a private key nor the PIN may be there.
      expect(everything).not.toMatch(/PVT_K1|"123456"/);

      // The account can still sign later: with the passkey after a reload, or with the phrase on an empty
      // phone. Here it signs because the app asks it to accept the terms again.
      await sandbox.run('identity.change', 'norvix', 'wilma', { termsOfService: false });
      if (target === 'web') {
        await page.reload();
      } else {
        await button(page, 'Sign Out').click();
        await page.getByTestId('StartScreen-Import_Button').waitFor();
        await page.evaluate(() => localStorage.clear());
        await page.reload();
        await page.getByTestId('StartScreen-Import_Button').click();
        await page.getByTestId('WelcomeBack-TextInput').filter({ visible: true }).fill(phrase);
        await page.getByTestId('WelcomeBack-SubmitButton').click();
        if (target === 'android') await choosePin(page);
      }
      await page.getByTestId('modal-button').click();
      await enterPinOnAndroid();
      await expect.poll(wilmasTerms(sandbox)).toMatchObject(accepted);
      if (target !== 'web') return;

      await expect(page.getByTestId('modal-cross-button')).toHaveCount(0);
      await button(page, 'Sign Out').click();
      await expect(page).toHaveURL(/\/(start|getStarted)$/);
      // After a log-in with the phrase, the user can choose the passkey again.
      await page.goto('/login');
      await page.getByTestId('WelcomeBack-TextInput').filter({ visible: true }).fill(phrase);
      await page.getByTestId('WelcomeBack-SubmitButton').click();
      await tab(page, 'Devices').click();
      await page.getByRole('button', { name: /Laptop/ }).click();
      await expect(page.getByRole('button', { name: /Laptop/ })).toHaveAttribute(
        'aria-current',
        'true',
      );
    });
  });
}

test('invalid names and wrong quiz answers are refused, and Back does nothing after the quiz', async ({
  page,
  sandbox,
  look,
}) => {
  const steps = await begin(page);
  await page.getByRole('checkbox', { name: /Privacy/ }).click();
  const [terms] = await Promise.all([
    page.waitForEvent('popup'),
    page.getByRole('link', { name: 'Terms of Service' }).click(),
  ]);
  await terms.close();
  await expect(page.getByTestId('TermsOfService-SubmitButton')).toBeDisabled();
  await page.getByRole('checkbox', { name: /Privacy/ }).click();
  await button(page, 'Help').click();
  await expect(page.getByTestId('TermsAndConditionsInfoModal-CloseButton')).toBeInViewport();
  await look('sign-up help');
  await pressBack(page);
  await steps.terms();

  const username = page.getByTestId('Username-TextInput');
  // Each node refuses one request. The wallet tries again later.
  await sandbox.fault('norvix/node*', { path: '/v1/chain/get_account', status: 503, times: 1 });
  await username.fill('alice');
  await expect(page.getByText('This username could not be checked')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Username available' })).not.toBeChecked();
  await expect(page.getByText('The username @alice is already taken')).toBeVisible({
    timeout: 10_000,
  });
  await look('sign-up username');
  await username.fill('wilma');
  await expect(page.getByTestId('Username-SubmitButton')).toBeEnabled();
  await username.fill('Wilma6');
  await expect(page.getByRole('checkbox', { name: /lowercase/ })).not.toBeChecked();
  await expect(page.getByTestId('Username-SubmitButton')).toBeDisabled();
  await username.fill('wilma');
  await page.getByTestId('Username-SubmitButton').click();
  await page.getByTestId('PublicName-TextInput').fill('🎉 🎉');
  await expect(page.getByTestId('PublicName-SubmitButton')).toBeDisabled();
  await look('sign-up public name');
  await page.getByTestId('PublicName-TextInput').fill('Wilma '.repeat(11));
  await page.keyboard.press('Enter');
  await expect(alert(page)).toHaveText('A public name can have at most 60 characters.');
  await page.getByTestId('PublicName-TextInput').fill('Wilma');
  await page.keyboard.press('Enter');

  await page.getByTestId('OrderedList-Wrapper').waitFor();
  await look('sign-up phrase');
  expect(await page.evaluate(() => previewPhone?.isScreenProtected)).toBe(true);
  await page.getByTestId('RecoveryPhrase_Copy-Phrase').click();
  const words = await steps.phrase();
  await expect.poll(() => clipboardOf(page)).toBe(words.join(' '));
  await choosePin(page);
  await steps.answer(words, 'wrong');
  await expect(page.getByText('Try again.')).toBeVisible();
  await look('sign-up quiz');
  await steps.answer(words, 'wrong');
  await page.getByTestId('ReviewRecoveryPhraseModal-RestartButton').click();
  await expect(page.getByText('0 of 3 confirmed')).toBeVisible();
  await steps.answer(words, 'wrong');
  await steps.answer(words, 'wrong');
  await expect(page.getByTestId('ReviewRecoveryPhraseModal-ReviewButton')).toBeInViewport({
    ratio: 1,
  });
  await look('sign-up review');
  await page.getByTestId('ReviewRecoveryPhraseModal-ReviewButton').click();
  expect(await steps.phrase()).toEqual(words);
  await enterPin(page);
  await steps.quiz(words);
  await expect(page.getByTestId('PinCode-Wrapper')).toHaveCount(0);
  await expect(page.getByText('One step is left')).toBeVisible();
  await look('sign-up backup complete');
  await page.getByTestId('AccountBackupComplete-SubmitButton').click();
  await pressBack(page);
  await steps.email('wilma@mail.example');
  await page.getByTestId('VerifyEmail-TextInput').waitFor();
  await pressBack(page);
  await page.getByTestId('VerifyEmail-ResendButton').click();
  await expect(page.getByTestId('VerifyEmail-ResendButton')).toBeDisabled();
});

test('if the app is closed during the sign-up, it finds the new account afterwards', async ({
  page,
  context,
  sandbox,
}) => {
  // The app can be closed after any write to its storage, so the test keeps the state after each write.
  await page.addInitScript(() => {
    const states: string[] = [];
    const { setItem } = Storage.prototype;
    Storage.prototype.setItem = function (name, value) {
      setItem.call(this, name, value);
      states.push(JSON.stringify({ ...localStorage }));
    };
    Object.assign(globalThis, { states });
  });
  const written = () => page.evaluate<string[]>('states');
  const steps = await begin(page);
  await toEmail(page, steps, 'android');
  const lastBeforeRequest = (await written()).length - 1;
  await steps.email('wilma@mail.example');
  await page.getByTestId('VerifyEmail-TextInput').waitFor();
  await steps.code(await lastCode(sandbox));
  await page.getByTestId('AccountCreated-SubmitButton').waitFor();
  // One state of each kind is enough: most writes only change prices and balances.
  const kindOf = (state: string) =>
    Object.entries<string>(JSON.parse(state))
      .map(([name, value]) => [name, /wilma|isPendingAgreement/.test(value)])
      .sort()
      .join();
  const all = (await written()).slice(lastBeforeRequest);
  const states = new Map(all.map((state) => [kindOf(state), state]));
  await page.close();

  expect(states.size).toBeGreaterThan(2);
  for (const state of states.values()) {
    await sandbox.run('identity.change', 'norvix', 'wilma', { termsOfService: false });
    const next = await context.newPage();
    await next.addInitScript((stored) => {
      localStorage.clear();
      Object.assign(localStorage, stored);
    }, JSON.parse(state));
    await next.goto('/');
    const logIn = next.getByTestId('StartScreen-Import_Button');
    await logIn.or(next.getByTestId('PinCode-Title')).waitFor();
    const isSignedOut = await logIn.isVisible();
    if (isSignedOut) await logIn.click();
    await enterPin(next);
    if (isSignedOut) await next.getByTestId('UserItem-Touchable').click();
    // The terms were accepted during the sign-up, but the account has to sign that. If the app still knows
    // that this is pending, it signs behind the splash screen. Otherwise it asks the user again.
    if (!state.includes('isPendingAgreement')) await next.getByTestId('modal-button').click();
    else await expect(next.getByTestId('SplashScreen-Wrapper')).toBeAttached();
    await enterPin(next);
    await expect.poll(wilmasTerms(sandbox)).toMatchObject(accepted);
    await next.close();
  }
});

test.describe('on an iPhone', () => {
  test.use({ target: 'ios' });

  test('the sign-up stops if the key store does not save the phrase', async ({ page, errors }) => {
    errors.expect('Error while setting keys');
    const steps = await begin(page);
    await page.evaluate(() => previewPhone?.configure({ hasScreenLock: false }));
    await steps.terms();
    await steps.names('wilma', 'Wilma');
    await steps.phrase();
    await expect(page.getByTestId('RecoveryPhrase_error')).toContainText('while saving the keys');
    await expect(page.getByTestId('VerifyPhrase-Wrapper')).toHaveCount(0);
  });

  test('each refusal of the sign-up is shown, and the account is found after a lost response', async ({
    page,
    context,
    sandbox,
    errors,
    look,
  }) => {
    errors.expect(/Verification error|ERR_INTERNET_DISCONNECTED/);
    const steps = await begin(page);
    await toEmail(page, steps);
    await steps.email('wilma@disposable.example');
    await expect(alert(page)).toHaveText(/not allowed/i);
    await look('sign-up e-mail');
    await context.setOffline(true);
    await steps.email('wilma@mail.example');
    await expect(alert(page)).toContainText('check your connection');
    await context.setOffline(false);
    // The service mails the code, but its response never arrives.
    await page.route('**/users/create', (route) => route.fetch().then(() => route.abort()));
    await steps.email('wilma@mail.example');
    await expect(page.getByText('If it does not arrive')).toBeVisible();
    await look('sign-up e-mail unconfirmed');
    await page.unroute('**/users/create');

    await expect(page.getByText('wilma@mail.example')).toBeVisible();
    await steps.code('000000');
    await expect(alert(page)).toHaveText(/invalid/i);
    await expect(page.getByTestId('TextInput-TickIcon').filter({ visible: true })).toHaveCount(0);
    await sandbox.advance(16 * 60_000);
    await steps.code(await lastCode(sandbox));
    await expect(alert(page)).toHaveText('Verification code is expired');
    await context.setOffline(true);
    await page.getByTestId('VerifyEmail-ResendButton').click();
    await expect(alert(page)).toContainText('check your connection');
    await context.setOffline(false);
    await page.getByTestId('VerifyEmail-ResendButton').click();
    await expect(alert(page)).toHaveCount(0);
    await look('sign-up code');
    await expect.poll(() => sandbox.run('identity.mails')).toHaveLength(2);
    await sandbox.fault('norvix/identity/v2/users', { truncate: true, times: 1 });
    // Some mail apps copy the code as two groups of digits.
    await steps.code((await lastCode(sandbox)).replace(/^.../, '$& '));
    await expect(page.getByTestId('AccountCreated-Username')).toHaveText('@wilma');
  });

  test('a name that somebody else takes during the sign-up is refused', async ({
    page,
    sandbox,
    errors,
  }) => {
    errors.expect('Verification error');
    const steps = await begin(page);
    await toCode(page, steps);
    await sandbox.run('norvix.createAccount', 'norvix', 'wilma', seeds.bruno.publicKey);
    await steps.code(await lastCode(sandbox));
    await expect(page.getByRole('dialog')).toContainText('@wilma is already taken');
    await button(page, 'Go back').click();
    await expect(page.getByTestId('Username-TextInput')).toHaveValue('');
  });

  for (const name of ['wilma', 'bruno']) {
    test(`the account @${name} of somebody else is refused, though the service reports it as created`, async ({
      page,
      sandbox,
      errors,
    }) => {
      errors.expect('Verification error');
      const steps = await begin(page);
      await toCode(page, steps);
      if (name === 'wilma') {
        await sandbox.run('norvix.createAccount', 'norvix', name, seeds.bruno.publicKey);
      }
      await page.route('**/users/create', (route) =>
        route.fulfill({ json: { user: { chainAccount: name } } }),
      );
      await steps.code(await lastCode(sandbox));
      await expect(page.getByText(/already taken|Something went wrong/).first()).toBeVisible();
      await expect(page.getByTestId('AccountCreated-Title')).toHaveCount(0);
    });
  }

  test('the sign-up ends only when a node reports the account, whatever the service says', async ({
    page,
    sandbox,
    errors,
    look,
  }) => {
    errors.expect(/Verification error|Error creating account|net::ERR_FAILED/);
    const steps = await begin(page);
    await toCode(page, steps);
    const code = await lastCode(sandbox);
    const accountMissing = page.getByText('The network does not show your account yet.');
    await page.route('**/users/create', (route) =>
      route.fulfill({ json: { user: { chainAccount: 'wilma' } } }),
    );
    await steps.code(code);
    await expect(accountMissing).toBeVisible({ timeout: 15_000 });
    await look('sign-up account missing');

    // This time the account is created, but the response is lost, and the nodes are down.
    await page.unroute('**/users/create');
    await page.route('**/users/create', (route) => route.fetch().then(() => route.abort()));
    await sandbox.fault('norvix/node*', { status: 500 });
    await steps.code(code);
    await expect(alert(page)).not.toHaveText(/does not show/);
    await page.unroute('**/users/create');
    await steps.code(code);
    await expect(accountMissing).toBeVisible();
    await sandbox.fault('norvix/node*', null);
    await steps.code(code);
    await expect(page.getByTestId('AccountCreated-Username')).toHaveText('@wilma');
  });

  test('if the app is closed before it hears of the new account, the list of accounts finds it', async ({
    page,
    sandbox,
  }) => {
    await logInBeforeStart(page, seeds.bruno);
    await page.goto('/');
    await page.getByTestId('TabBarProfileButton-Wrapper').click();
    await page.getByTestId('AuthButtons-create').click();
    const steps = signUpSteps(page);
    await toCode(page, steps);
    // The request creates the account, but the app never receives the response.
    await page.route('**/users/create', (route) => void route.fetch());
    await steps.code(await lastCode(sandbox));
    await expect.poll(() => sandbox.run('norvix.account', 'norvix', 'wilma')).not.toBeNull();

    await page.reload();
    await page.getByTestId('TabBarProfileButton-Wrapper').click();
    await page.getByTestId('AuthButtons-refresh').click();
    await page.getByTestId('UserItem-Touchable').filter({ hasText: '@wilma' }).click();
    await expect(page.getByTestId('modal-title')).toHaveText('Updated terms & policies');
  });
});

test.describe('in the browser', () => {
  test.use({ target: 'web' });

  test('a reload starts the sign-up again, and without a passkey the phrase signs', async ({
    page,
    sandbox,
    errors,
  }) => {
    errors.expect('No passkey was created');
    const setUserVerified = await addAuthenticator(page);
    const steps = await begin(page);
    await steps.terms();
    await steps.names('wilma', 'Wilma');
    await page.getByTestId('SelectDevice-SubmitButton').click();
    await expect(page).toHaveURL(/\/signup\/phrase$/);
    await page.reload();
    await steps.terms();
    await steps.names('wilma', 'Wilma');

    await setUserVerified(false);
    await page.getByTestId('SelectDevice-SubmitButton').click();
    await expect(alert(page)).toContainText('No passkey was created');
    await steps.withoutPasskey('wilma@mail.example');
    // While the account is being created, Back must not lead to another phrase.
    await sandbox.fault('norvix/identity/v2/users', { delay: 3000, times: 1 });
    await steps.code(await lastCode(sandbox));
    await page.evaluate(
      () =>
        new Promise((resolve) => {
          addEventListener('popstate', () => setTimeout(resolve, 500), { once: true });
          history.go(-4);
        }),
    );
    await expect(page).toHaveURL(/verifyEmail$/);
    await expect(page.getByTestId('VerifyEmail-TextInput')).toBeVisible();
    await page.getByTestId('AccountCreated-SubmitButton').click();
    await expect.poll(wilmasTerms(sandbox)).toMatchObject(accepted);

    await page.goBack();
    await expect(page.getByTestId('WalletHeader-Balance')).toBeVisible();
    await expect(page).not.toHaveURL(/signup/);
    await page.getByTestId('TabBarProfileButton-Wrapper').click();
    await page.getByTestId('AuthButtons-create').click();
    await expect(page.getByTestId('TermsOfService-SubmitButton')).toBeVisible();
  });

  test('a user who goes back gets a new phrase, and Forward does not skip its quiz', async ({
    page,
  }) => {
    await addAuthenticator(page);
    const first = await toEmail(page, await begin(page), 'web');
    await expect(page).toHaveURL(/email$/);
    await page.evaluate(() => history.go(-3));
    await expect(page.getByTestId('SelectDevice-SubmitButton')).toBeVisible();
    await page.goForward();
    const words = page.getByTestId('OrderedList-Item-Text');
    await expect(words).toHaveCount(12);
    const second = await words.allTextContents();
    expect(second.join(' ')).not.toBe(first);

    await page.goForward();
    await expect(page).toHaveURL(/phrase$/);
    await expect(page.getByTestId('AccountBackupComplete-Title')).toHaveCount(0);
    await signUpSteps(page).quiz(await signUpSteps(page).phrase());
  });

  test('the passkey signs after a change of account, and the phrase if the passkey is lost', async ({
    page,
    sandbox,
  }) => {
    const setUserVerified = await addAuthenticator(page);
    const steps = await begin(page);
    const phrase = await toCode(page, steps, 'web');
    await steps.code(await lastCode(sandbox));
    await page.getByTestId('AccountCreated-SubmitButton').click();
    await expect.poll(wilmasTerms(sandbox)).toMatchObject(accepted);

    const importAccount = async (secret: string) => {
      await page.getByTestId('TabBarProfileButton-Wrapper').click();
      await page.getByTestId('AuthButtons-import').click();
      await page.getByTestId('WelcomeBack-TextInput').filter({ visible: true }).fill(secret);
      await page.getByTestId('WelcomeBack-SubmitButton').click();
    };
    const acceptNewTerms = async (openWilma: () => Promise<void>) => {
      await sandbox.run('identity.change', 'norvix', 'wilma', { termsOfService: false });
      await openWilma();
      await page.getByTestId('modal-button').click();
      await expect.poll(wilmasTerms(sandbox)).toMatchObject(accepted);
    };
    await importAccount(seeds.bruno.phrase);
    await acceptNewTerms(async () => {
      await page.getByTestId('TabBarProfileButton-Wrapper').click();
      await page.getByTestId('UserItem-Touchable').filter({ hasText: '@wilma' }).click();
    });
    // The introduction is shown only once.
    await page.addLocatorHandler(button(page, 'Get Started'), (start) => start.click());
    const logInAgain = async () => {
      await tab(page, 'Settings').click();
      await button(page, 'Sign Out').click();
      await page.getByTestId('StartScreen-Import_Button').click();
      await page.getByTestId('UserItem-Touchable').filter({ hasText: '@wilma' }).click();
    };
    await acceptNewTerms(logInAgain);

    await setUserVerified(false);
    await acceptNewTerms(() => importAccount(phrase));
    await acceptNewTerms(async () => {
      await page.reload();
      await page.getByTestId('Devices-TextInput').fill(phrase);
      await page.keyboard.press('Enter');
    });

    // The user may have lost the phrase since then.
    await setUserVerified(true);
    await acceptNewTerms(logInAgain);
  });
});

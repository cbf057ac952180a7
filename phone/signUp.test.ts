import { expect, test, vi } from 'vitest';
import { seeds } from '../sandbox/seeds';
import type { Mail } from '../sandbox/services/identity/outbox';
import { phones, startPhone } from './phone';

test.each(phones)('%s: a new user signs up, and the backup page shows the phrase', async (os) => {
  const phone = await startPhone(os);
  const { control } = phone.sandbox;
  const unlock = () => os === 'android' && phone.enterPin();
  // The app logs an error when a name is free, and when the service asks for the code from the mail.
  phone.expectError(/"wilma?" is not found|Error creating account/);

  await phone.press('StartScreen-Signup_Button');
  await phone.press('AgreementItem-Touchable-Terms of Service');
  await phone.press('AgreementItem-Touchable-Privacy Policy');
  await phone.press('TermsOfService-SubmitButton');
  // Keyboards add a space to a suggested word.
  await phone.type('Username-TextInput', 'wilm ');
  const isDisabled = async () =>
    Object(await phone.props('Username-SubmitButton')).accessibilityState?.disabled;
  await expect.poll(isDisabled, { timeout: 30_000 }).toBeFalsy();
  await phone.typeAndPress('Username-TextInput', 'wilma ', 'Username-SubmitButton');
  await phone.press('Username-SubmitButton');
  await phone.type('PublicName-TextInput', 'Wilma');
  await phone.press('PublicName-SubmitButton');
  const words = (await phone.text('OrderedList-Wrapper')).match(/[a-z]+/g) ?? [''];
  await phone.press('RecoveryPhrase-Button');
  if (os === 'android') {
    await phone.enterPin('Set a PIN');
    await phone.enterPin('Confirm PIN');
  }
  for (const confirmedWords of [0, 1, 2]) {
    await phone.shows('WordChecker-Wrapper', new RegExp(`^[a-z]+ \\| ${confirmedWords} of`));
    const word = await phone.text('WordChecker-Word');
    await phone.press(`SelectAmount-KeyboardButton-${words.indexOf(word) + 1}`);
  }
  await phone.shows('@wilma');
  await phone.press('AccountBackupComplete-SubmitButton');
  await phone.type('CreateAccount-TextInput', 'wilma@mail.example ');
  await phone.press('CreateAccount-SubmitButton');
  await phone.shows('Verify email');
  const [mail] = await control.run<Mail[]>('identity.mails');
  await phone.type('VerifyEmail-TextInput', mail?.code ?? '');
  await phone.press('VerifyEmail-SubmitButton');
  await phone.press('AccountCreated-SubmitButton');
  await unlock();
  await expect
    .poll(() => control.run('identity.member', 'norvix', 'wilma'), { timeout: 30_000 })
    .toMatchObject({ termsOfService: true });

  await phone.press('Settings');
  await phone.press('Backup Wallet');
  await phone.type('EnterBackupPhrase-Input', 'I will never give my private key to anyone else');
  await phone.press('EnterBackupPhrase-Confirm_button');
  await unlock();
  await phone.shows('BackupWallet-Mnemonic', words.join(' '));
});

test.each(phones)('%s: the user invites friends and saves a profile photo', async (os) => {
  const phone = await startPhone(os);
  await phone.logIn(seeds.bruno.phrase);
  await phone.press('Settings');
  await phone.press('Invite Friends');
  await phone.press('More...');
  const { shared } = phone.fake<{ shared: string[] }>('dialogs');
  await vi.waitFor(() => expect(shared[0]).toMatch(/^Download the/));
  await phone.press('Invite');
  const { opened } = phone.fake<{ opened: string[] }>('links');
  await vi.waitFor(() => expect(opened[0]).toMatch(/^sms:\+12005550100[?&]body=Download%20the/));

  await phone.press('Profile Settings');
  await phone.press('ProfileSettings-CameraButton');
  await phone.press('ProfileSettings-SaveButton');
  if (os === 'android') await phone.enterPin();
  await phone.shows('Profile has been updated');
});

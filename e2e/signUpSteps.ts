import { expect, type Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { previewReports } from '../sandbox/previewReports';
import type { Mail } from '../sandbox/services/identity/outbox';

export const lastCode = async (sandbox: SandboxControl): Promise<string> =>
  (await sandbox.run<Mail[]>('identity.mails')).at(-1)?.code ?? '';

/** Gives the page the settings of a build with keys for push, attribution and crash reports. */
export async function enableReports(page: Page): Promise<void> {
  await page.route('**/page.js', async (route) => {
    const script = await (await route.fetch()).text();
    const body = `${script}walletPage.settings.reports = ${JSON.stringify(previewReports)};`;
    await route.fulfill({ contentType: 'text/javascript', body });
  });
}

/** The steps of the sign-up. Each goes from its page to the next. */
export const signUpSteps = (page: Page) => ({
  async terms() {
    for (const name of [/Terms of Service/, /Privacy Policy/]) {
      await page.getByRole('checkbox', { name }).click();
    }
    await page.getByTestId('TermsOfService-SubmitButton').click();
  },
  async names(username: string, publicName: string) {
    await page.getByTestId('Username-TextInput').fill(username);
    await page.getByTestId('Username-SubmitButton').click();
    await page.getByTestId('PublicName-TextInput').fill(publicName);
    await page.getByTestId('PublicName-SubmitButton').click();
  },
  /** Returns the words of the phrase. */
  async phrase(): Promise<string[]> {
    const words = page.getByTestId('OrderedList-Item-Text');
    await expect(words).toHaveCount(12);
    const phrase = await words.allTextContents();
    await page.getByTestId('RecoveryPhrase-Button').click();
    return phrase;
  },
  /** Answers a question of the quiz, which asks for the number of the shown word. */
  async answer(words: string[], choice: 'right' | 'wrong' = 'right') {
    const checker = page.getByTestId('WordChecker-Wrapper');
    await expect(checker).not.toContainText('Correct!');
    const shown = await page.getByTestId('WordChecker-Word').textContent();
    const number = words.findIndex((word) => (word === shown) === (choice === 'right')) + 1;
    await page.getByTestId(`SelectAmount-KeyboardButton-${number}`).click();
  },
  async quiz(words: string[]) {
    for (let i = 0; i < 3; i++) await this.answer(words);
    await page.getByTestId('AccountBackupComplete-SubmitButton').waitFor();
  },
  async email(address: string) {
    await page.getByTestId('CreateAccount-TextInput').fill(address);
    await page.getByTestId('CreateAccount-SubmitButton').click();
  },
  /** Goes from the choice of a passkey to the code from the e-mail, and creates no passkey. */
  async withoutPasskey(address: string) {
    await page.getByRole('radio', { name: /No passkey/ }).click();
    await page.getByTestId('SelectDevice-SubmitButton').click();
    await this.quiz(await this.phrase());
    await page.getByTestId('AccountBackupComplete-SubmitButton').click();
    await this.email(address);
    await page.getByTestId('VerifyEmail-TextInput').waitFor();
  },
  async code(code: string) {
    await page.getByTestId('VerifyEmail-TextInput').fill(code);
    await page.getByTestId('VerifyEmail-SubmitButton').click();
  },
});

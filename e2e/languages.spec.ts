import type { Page } from '@playwright/test';
import { ar } from '../src/translations/ar';
import { ru } from '../src/translations/ru';
import { openHome } from './sending';
import { expect, test } from './wallet';

test.use({ target: 'ios' });

/** Matches the URL of a translation table, and finds its language. */
const TABLE = /\/(ar|id|it|ja|ko|es|pl|ru|tr|uk|zhCN|zhTW|nl)(-\w+)?\.js/;
const heading = (page: Page, name = '') => page.getByRole('heading', { name });
const row = (page: Page, name: string) => page.getByTestId(new RegExp(`SelectRow-${name}$`));

async function openLanguages(page: Page) {
  await openHome(page, 'ios');
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByText('Language', { exact: true }).click();
}

test('a language is loaded when it is chosen, and a restart shows no English before it', async ({
  page,
}) => {
  const loaded: string[] = [];
  page.on('request', (request) => loaded.push(...(TABLE.exec(request.url())?.slice(1, 2) ?? [])));
  await openLanguages(page);
  await expect(row(page, 'Nederlands')).toBeAttached();
  expect(loaded).toEqual([]);

  await page.getByTestId('Search-input').fill('рус');
  await expect(row(page, 'Nederlands')).toBeHidden();
  await row(page, 'Русский').click();
  await expect(heading(page, ru.titles?.Language)).toBeVisible();
  await expect(page.locator('html')).toHaveAttribute('lang', 'ru');
  expect(loaded).toEqual(['ru']);

  await page.route(TABLE, (route) => setTimeout(() => route.continue(), 1000));
  // The logged error fails this test if English texts show, even for a moment.
  await page.addInitScript(() =>
    new MutationObserver(() => {
      if (/Tokens|Settings/.test(document.getElementById('root')?.textContent ?? ''))
        console.error('English');
    }).observe(document, { childList: true, characterData: true, subtree: true }),
  );
  await page.goto('/');
  await expect(page.getByText(`${ru.titles?.tokens} ${ru.titles?.balance}`)).toBeVisible();
});

test('a language that fails to load leaves the app in English, and stays chosen for the next start', async ({
  page,
  errors,
}) => {
  errors.expect(/Language switch error|ERR_FAILED/);
  await openLanguages(page);
  await page.route(TABLE, (route) => route.abort());
  await row(page, 'العربية').click();
  await expect(page.getByText('Something went wrong')).toBeVisible();
  await expect(row(page, 'English')).toBeDisabled();

  await page.unroute(TABLE);
  await row(page, 'العربية').click();
  await expect(heading(page, ar.titles?.Language)).toBeVisible();

  await page.route(TABLE, (route) => route.abort());
  await page.goto('/');
  await expect(page.getByText('Tokens balance')).toBeVisible();
  await expect(page.getByTestId('WalletHeader-Balance')).toHaveText(/^\$[\d,.]+$/);
  await page.getByRole('tab', { name: 'Settings' }).click();
  await page.getByText('Language', { exact: true }).click();
  await expect(row(page, 'English')).toBeDisabled();
  await expect(row(page, 'العربية')).toBeEnabled();

  await page.unroute(TABLE);
  await page.goto('/');
  await expect(page.getByRole('tab', { name: ar.titles?.SettingsMain })).toBeVisible();
});

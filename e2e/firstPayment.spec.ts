import { readFileSync } from 'node:fs';
import path from 'node:path';
import { sending, watchTransfers } from './sending';
import { choosePin, enterPin } from './steps';
import { expect, test } from './wallet';

const readme = readFileSync(path.join(__dirname, '../README.md'), 'utf8');

test("the README's five steps pay bruno", async ({ page, sandbox }) => {
  const transfers = await watchTransfers(sandbox);
  const flow = sending(page);
  const press = (text: string) => page.getByText(text, { exact: true }).last().click();
  await page.goto('/');

  await press('Login');
  await page.getByRole('textbox').fill(readme.match(/`((?:[a-z]+ ){11}[a-z]+)`/)?.[1] ?? '');
  await press('Login');
  await choosePin(page);

  await flow.open('NVX Network');
  await flow.toAccount('bruno');
  await flow.enter('1.5');
  await expect(flow.send).toHaveText('Send now');
  await flow.send.click();
  await enterPin(page);

  await expect(flow.result).toContainText('Sent 1.5 NVX to bruno!');
  expect(await transfers()).toMatchObject([{ to: 'bruno', quantity: '1.5000 NVX' }]);
});

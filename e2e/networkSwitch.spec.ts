/*
 * Takes one signed-in account to the test network and back, entering the PIN after each choice of
 * a chain and waiting for the new network's name.
 */
import { unlock } from './logInBeforeStart';
import { enterPin } from './steps';
import { expect, storageOf, test } from './wallet';

test('a signed-in user switches to another network and back with the same account', async ({
  page,
  look,
}) => {
  const choose = async (chainName: string) => {
    await page.getByRole('tab', { name: 'Settings' }).click();
    await page.getByRole('button', { name: /^Chain/ }).click();
    // A double press must start only one switch.
    await page.getByTestId(`SelectRow-${chainName}`).dblclick();
  };
  const network = (name: string | RegExp) =>
    page.getByTestId('DropdownView-Button').getByText(name);

  await unlock(page);
  await choose('norvix-test');
  await enterPin(page);
  await expect(network('NVX Network Testnet')).toBeVisible();
  await expect(page.getByTestId('TabBarProfileButton-Wrapper')).toContainText('alice');
  await look('wallet on the test network');
  expect((await storageOf(page)).chainName).toBe('norvix-test');

  await choose('norvix');
  await enterPin(page);
  // `getByText` with a plain string also matches part of a text, so 'NVX Network' would be found
  // in 'NVX Network Testnet' before the switch is done.
  await expect(network(/^NVX Network$/)).toBeVisible();
});

import { expect, onTestFinished, test } from 'vitest';
import { evmAddresses } from '../sandbox/evm/addresses';
import { EvmSite } from '../sandbox/requester/evmSite';
import { seeds } from '../sandbox/seeds';
import { logInOnNetwork } from './logInOnNetwork';
import { phones, startPhone } from './phone';

test.each(phones)('%s: a site connects and gets signatures, even after a restart', async (os) => {
  const phone = await startPhone(os);
  const unlock = () => os === 'android' && phone.enterPin();
  const metadata = { redirect: { native: 'bakery://back' } };
  const site = await EvmSite.open(phone.sandbox.origin, { metadata });
  onTestFinished(() => site.close());
  await logInOnNetwork(phone, 'Ethereum', seeds.alice.phrase);

  const links = phone.fake<{ opened: string[]; receive(url: string): void }>('links');
  const { link, approval } = await site.propose();
  links.receive(link);
  await phone.shows('headerDescription', "Carol's Bakery wants to connect to your wallet");
  // The site's image is shown instead of a warning, because the verify service has confirmed the site.
  await phone.waitFor('headerImage');
  await phone.press('AuthorizeButton_button');
  await approval;
  await expect.poll(() => [...links.opened], { timeout: 30_000 }).toEqual(['bakery://back']);

  async function authorize(description: RegExp) {
    await phone.shows('CallInformation', description);
    await phone.press('AuthorizeButton_button');
    await unlock();
  }

  // While the phone sleeps, it can lose its connections without noticing.
  const { change } = phone.fake<{ change(state: string): void }>('appState');
  const { loseConnections } = phone.fake<{ loseConnections(): void }>('webSocket');
  change('background');
  loseConnections();
  change('active');
  const messageSigner = site.signMessage('Süß 🍞');
  await authorize(/Süß 🍞/);
  expect(await messageSigner).toBe(evmAddresses.alice);
  const { requests } = phone.fake<{ requests: RequestInit[] }>('fetch');
  expect(requests.filter(({ credentials }) => credentials !== 'omit')).toEqual([]);

  const { disk } = phone.fake<{ disk: Map<string, string> }>('storage');
  disk.set('storage/wc@2:core:0.3//pairing', '[{"a damaged item');
  await phone.restart();
  await unlock();
  const permitSigner = site.signTypedData(site.permit(evmAddresses.nora, evmAddresses.carol, '7'));
  await authorize(/value: 7/);
  expect(await permitSigner).toBe(evmAddresses.alice);

  // The phone would report an error if these requests, which wait for the user, could fill its storage.
  const large = `0x${'ab'.repeat(200_000)}`;
  for (let count = 0; count < 10; count += 1) {
    void site.request('personal_sign', [large, site.address]);
  }
  await phone.press('HeadControls_disconnectButton');
  await expect.poll(() => site.session, { timeout: 30_000 }).toBeUndefined();
});

import { expect, test } from 'vitest';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { web3wallet } from './web3wallet';

test('there is one kit for the life of the app, and it starts while its relay is away', async () => {
  await new SandboxControl(new URL(settings.explorerApi).origin).fault('relay', { status: 503 });
  expect(web3wallet.instance).toBeUndefined();
  await Promise.all([web3wallet.initialize(), web3wallet.initialize()]);
  const kit = web3wallet.instance;
  expect(kit?.core.relayUrl).toBe(settings.walletConnect.relay);
  expect(kit?.getActiveSessions()).toEqual({});

  await web3wallet.initialize();
  expect(web3wallet.instance).toBe(kit);
});

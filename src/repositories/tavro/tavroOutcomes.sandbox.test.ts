import { beforeEach, test, vi } from 'vitest';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { keychainAccessService } from '../keychain/keychainAccessService';
import { expectTrueOutcomes } from '../payments/outcomeForTests';
import { openTavro } from './openForTests';

// An iPhone opens its key store without the PIN screen.
vi.mock('@/platform/target', async (original) => ({
  ...(await original<object>()),
  target: 'ios',
}));
vi.setConfig({ testTimeout: 120_000 });

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const COIN = 1_000_000_000n;
const countOf = async (what: string) =>
  (await control.world<{ what: string }[]>('tavro.transactions', 'tavro')).filter(
    (tx) => tx.what === what,
  ).length;

beforeEach(async () => {
  await control.reset();
  vi.spyOn(debug, 'error').mockImplementation(() => {});
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue('secret');
});

test('a send on the X-Chain whose request is delivered twice', async () => {
  const { send, at } = await openTavro(tavroSeeds.theo.secret);
  const before = await countOf('X TRANSFER');
  await control.fault('tavro/node', { twice: true });
  await expectTrueOutcomes(
    {
      press: () => send(at('X'), COIN),
      countExecuted: async () => (await countOf('X TRANSFER')) - before,
    },
    () => control.fault('tavro/node', null),
  );
});

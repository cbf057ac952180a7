import { expect, test } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { SandboxControl } from '../../../sandbox/control';
import { configureStore } from '../configureStore';
import { retrieveRecipientData } from './operations';

const control = new SandboxControl(new URL(settings.explorerApi).origin);

test('a recipient is reported as missing only if the chain has no such account, not if a request fails', async () => {
  await appService.initialize();
  const { store } = configureStore(await initRepositories());
  const find = (name: string) => store.dispatch(retrieveRecipientData(name));
  expect(await find('eosio.token')).toEqual({ acc: 'eosio.token' });
  await expect(find('nobody')).rejects.toThrow('Account with name nobody is not found');
  for (const fault of [{ busy: true }, { truncate: true }, { status: 200, body: '{}' }]) {
    await control.fault('norvix/node*', fault);
    await expect(find('bruno')).rejects.toThrow('Network error');
  }
});

import { expect, onTestFinished, test } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { storeRecentRecipientForChain } from '@/services/recipients/recentRecipients';
import type { RepositorySet } from '@/types/repositories';
import { configureStore } from '../configureStore';
import { selectNetwork } from '../selectors/testState';
import { getRecentRecipients } from './operations';

test("the recent recipients exclude a Tavro wallet's own addresses, with or without the prefix of a chain", async () => {
  selectNetwork('tavro');
  onTestFinished(() => AsyncWrapperStorage.removeItem('recentRecipients'));
  const address = { getAllAddresses: () => ['0xAbC', 'P-tavro1own'] };
  const { store } = configureStore({ family: 'TAVRO', address } as unknown as RepositorySet);
  for (const acc of ['C-0xabc', '0xdef', 'X-tavro1own']) {
    await storeRecentRecipientForChain({ acc }, 'C-Chain');
  }
  expect(await store.dispatch(getRecentRecipients('C-Chain'))).toEqual([{ acc: '0xdef' }]);
});

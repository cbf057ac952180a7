import { renderHook, waitFor } from '@testing-library/react';
import { PrivateKey } from '@wharfkit/antelope';
import { afterEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { appService } from '@/services/appService';
import { shownToasts, toast } from '@/services/feedback/toast';
import { EStoreKeys } from '@/types/storeKeys';
import { useKeyRecovery } from './useKeyRecovery';

vi.mock('@/store/hooks', () => ({ useSelector: () => 'the first key' }));
vi.mock('@/repositories/keychain/askForPin', () => ({ askForPin: async () => '123456' }));
afterEach(() => {
  toast.hideAll();
  vi.restoreAllMocks();
});

const navigation = { addListener: () => () => {} } as never;
const r1Key = String(PrivateKey.generate('R1'));
const phrase = `${'abandon '.repeat(11)}about`;

async function backUp(network: string, secret: string, prepare = () => {}) {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
  await appService.initialize();
  prepare();
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue(secret);
  const { result } = renderHook(() => useKeyRecovery(navigation));
  await waitFor(() => expect(result.current).toBeDefined());
  return [result.current, shownToasts.get().map(({ message }) => message)];
}

test('a key on the curve R1 is shown on Norvix, and never as the key of another family', async () => {
  expect(await backUp('norvix', r1Key)).toEqual([{ privateKey: r1Key }, []]);
  expect(await backUp('ethereum', r1Key)).toEqual([
    {},
    ['This kind of key exists on the Norvix networks only'],
  ]);
});

test('a phrase is shown although it gives no key', async () => {
  const giveNoKey = () =>
    void vi.spyOn(appService.wallet, 'getPrivateKeyFromMnemonic').mockReturnValue('');
  expect(await backUp('ethereum', phrase, giveNoKey)).toEqual([
    { phrase },
    ['Failed to retrieve private key.'],
  ]);
});

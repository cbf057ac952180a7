import { evmAddressOfPrivateKey } from '@libs/evm/address';
import { renderHook, waitFor } from '@testing-library/react';
import { PrivateKey } from '@wharfkit/antelope';
import { afterEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { ONE_HOUR, ONE_MINUTE } from '@/lib/time';
import { leaveAppFor } from '@/platform/device/visibilityForTests';
import { initRepositories } from '@/repositories/initRepositories';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { appService } from '@/services/appService';
import { shownToasts, toast } from '@/services/feedback/toast';
import { privateKeyBytes } from '@/services/keys/conversions';
import { norvixKeyPair } from '@/services/keys/norvixKeys';
import { openSecret } from '@/store/account/accountsOfTypedKey';
import { getWalletAddress } from '@/store/account/walletSessions';
import { configureStore } from '@/store/configureStore';
import { EStoreKeys } from '@/types/storeKeys';
import { seeds } from '../../../sandbox/seeds';
import { tavroSeeds } from '../../../sandbox/tavro/seeds';
import { useKeyRecovery } from './useKeyRecovery';

vi.mock('@/store/hooks', () => ({ useSelector: () => 'the first key' }));
vi.mock('@/repositories/keychain/askForPin', () => ({ askForPin: async () => '123456' }));
afterEach(() => {
  toast.hideAll();
  vi.restoreAllMocks();
});

const popTo = vi.fn();
const navigation = { addListener: () => () => {}, popTo } as never;
const r1Key = String(PrivateKey.generate('R1'));
const phrase = `${'abandon '.repeat(11)}about`;

async function openBackupPage(network: string, secret: string, prepare: () => unknown = () => {}) {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, network);
  await appService.initialize();
  await prepare();
  vi.spyOn(keychainAccessService, 'getItem').mockResolvedValue(secret);
  const { result } = renderHook(() => useKeyRecovery(navigation));
  await waitFor(() => expect(result.current).toBeDefined());
  return { shown: result.current, toasts: shownToasts.get().map(({ message }) => message) };
}

test('a key on the curve R1 is shown only on Norvix networks', async () => {
  expect(await openBackupPage('norvix', r1Key)).toEqual({
    shown: { privateKey: r1Key },
    toasts: [],
  });
  expect(await openBackupPage('ethereum', r1Key)).toEqual({
    shown: {},
    toasts: ['This kind of key exists on the Norvix networks only'],
  });
});

test('the page closes only if the phone was away for long, not while its owner writes the phrase down', async () => {
  await openBackupPage('norvix', phrase);
  leaveAppFor(20 * ONE_MINUTE);
  expect(popTo).not.toHaveBeenCalled();
  leaveAppFor(2 * ONE_HOUR);
  expect(popTo).toHaveBeenCalledOnce();
});

test('a phrase is shown even if no key can be derived from it', async () => {
  const failToDeriveKey = () =>
    vi.spyOn(appService.wallet, 'getPrivateKeyFromMnemonic').mockReturnValue('');
  expect(await openBackupPage('ethereum', phrase, failToDeriveKey)).toEqual({
    shown: { phrase },
    toasts: ['Failed to retrieve private key.'],
  });
});

const secrets = {
  'a Norvix phrase': seeds.alice.phrase,
  'a Tavro phrase': tavroSeeds.tara.secret,
  'a Norvix key': seeds.alice.privateKey,
  'a Tavro key': tavroSeeds.theo.secret,
  'an EVM key': '11'.repeat(32),
};
const kinds = Object.keys(secrets) as (keyof typeof secrets)[];
const networks = [
  ['norvix', true],
  ['ethereum', true],
  ['ethereum', false],
  ['tavro', true],
  ['tavro', false],
] as const;

test.each(networks.flatMap((network) => kinds.map((kind) => [...network, kind] as const)))(
  'the backup shows what opens the whole wallet: %s, Norvix derivation path %s, %s',
  async (network, isOnNorvixDerivationPath, kind) => {
    let address = '';
    const openWallet = async () => {
      await appService.settingsManager.setNVXDerivationActive(isOnNorvixDerivationPath);
      const repositories = await initRepositories();
      const { dispatch } = configureStore(repositories).store;
      await repositories.initWallet({ keyOrPhrase: secrets[kind] });
      const { publicKey } = await dispatch(openSecret(secrets[kind]));
      address = dispatch(getWalletAddress()) || publicKey;
    };
    const { shown } = await openBackupPage(network, secrets[kind], openWallet);
    const isOnOtherPath = kind === 'a Norvix phrase' && !isOnNorvixDerivationPath;
    const tavroPath = isOnOtherPath ? "m/44'/60'/0'/0/0" : undefined;
    expect(shown).toMatchObject({ tavroPath });
    if (network === 'tavro' && kind.endsWith('phrase')) {
      return expect(shown).toEqual({ phrase: secrets[kind], tavroPath });
    }
    const key = privateKeyBytes((shown as { privateKey: string }).privateKey);
    expect([evmAddressOfPrivateKey(key), norvixKeyPair(key).publicKey]).toContain(address);
  },
);

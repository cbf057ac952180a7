import { expect, test } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { appService } from '@/services/appService';
import { EBlockchains } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { initRepositories } from './initRepositories';

async function choose(chainName: string): Promise<void> {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, chainName);
  await appService.initialize();
}

// While the network is being switched, the screens of the old one may still load something.
test.each([
  ['norvix', 'NVX'],
  ['norvix-test', 'NVX'],
  ['tavro', 'TAVRO'],
])(
  'the repositories of %s read from their own network after a switch to Ethereum',
  async (chainName, symbol) => {
    await choose(chainName);
    const set = await initRepositories();
    const before = await set.tokens.fetchAllTokens();
    expect(before.map((token) => token.symbol)).toContain(symbol);
    const readNfts = async () =>
      set.family === EBlockchains.NORVIX && (await set.nft.getInventory('alice'));
    const nfts = await readNfts();
    await choose('ethereum');
    expect(await set.tokens.fetchAllTokens()).toEqual(before);
    expect(await readNfts()).toEqual(nfts);
  },
);

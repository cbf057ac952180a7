import { expect, test } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { appService } from '@/services/appService';
import { EBlockchains } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { seeds } from '../../sandbox/seeds';
import { initRepositories } from './initRepositories';

async function choose(chainName: string): Promise<void> {
  await AsyncWrapperStorage.setItem(EStoreKeys.ChainNameKey, chainName);
  await appService.initialize();
}

// While the network is being switched, the screens of the old one may still load something.
test.each([
  ['norvix', 'ethereum', 'NVX'],
  ['norvix-test', 'ethereum', 'NVX'],
  ['tavro', 'ethereum', 'TAVRO'],
  ['optimism', 'norvix', 'ETH'],
])(
  'the repositories of %s read from their own network after a switch to %s',
  async (chainName, nextChainName, symbol) => {
    await choose(chainName);
    const set = await initRepositories();
    if (set.family === EBlockchains.EVM) {
      await set.initWallet({ keyOrPhrase: seeds.alice.privateKey });
    }
    const read = async () => [
      await set.tokens.fetchAllTokens(),
      set.family === EBlockchains.NORVIX && (await set.nft.getInventory('alice')),
      set.family === EBlockchains.EVM && (await set.tokens.getAccountAssets()),
      set.family === EBlockchains.EVM && (await set.account.getTransactions(symbol)),
    ];
    const before = await read();
    expect(before[0]).toContainEqual(expect.objectContaining({ symbol }));
    await choose(nextChainName);
    expect(await read()).toEqual(before);
  },
);

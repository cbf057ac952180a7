import { beforeEach, expect, test } from 'vitest';
import { appService } from '@/services/appService';
import {
  resetAccountActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator as selectAccount,
  setAccountChainActionCreator,
  setAccountCurrentAuthActionCreator,
} from './account/actions';
import { setNFTInventoryActionCreator } from './nft/actions';
import { stateAfter } from './selectors/testState';
import { setStakeQuantityActionCreator } from './staking/actions';
import { setAccountAssetsActionCreator, setAllTokensActionCreator } from './tokens/actions';
import { setAssetsTransfersActionCreator } from './transfers/actions';

beforeEach(() => appService.initialize());

const token = { symbol: 'NVX', metadata: {}, supply: {}, price: {} } as never;
const alice = { actor: 'alice', keys: ['PUB_K1_a'] };
const ofAlice = [
  setAccountChainActionCreator({ account_name: 'alice', permissions: [] }),
  setAccountAssetsActionCreator([{ symbol: 'NVX', amount: '5', decimals: 4 }]),
  setAssetsTransfersActionCreator({ symbol: 'NVX', transfers: [{ memo: 'Rent' }] }),
  setStakeQuantityActionCreator({ quantity: '5', decimals: 4 }),
  setNFTInventoryActionCreator([{ collection: {}, prices: [] } as never]),
];
const dataOf = ({
  account,
  tokens,
  assetsTransfers,
  staking,
  nft,
}: ReturnType<typeof stateAfter>) => [
  account.chain,
  tokens.assets,
  assetsTransfers,
  staking,
  nft.inventory.list,
];

test.each([
  ['directly', []],
  ['through the start screen', [resetAccountActionCreator()]],
  ['after a log-out', [setAccountCurrentAuthActionCreator()]],
])(
  'a user who changes the account %s sees no data of the previous one',
  (_name, actionsBetween) => {
    const before = stateAfter([
      setAllTokensActionCreator([token]),
      selectAccount(alice),
      ...ofAlice,
    ]);
    // An account with a new name is still the same one.
    const renamed = stateAfter([selectAccount({ ...alice, name: 'Alice' })], before);
    expect(dataOf(renamed)).toEqual(dataOf(before));
    const after = stateAfter(
      [...actionsBetween, selectAccount({ actor: 'bruno', keys: [] })],
      before,
    );
    expect(dataOf(after)).toEqual([undefined, [], {}, {}, undefined]);
    expect(after.tokens.all).toEqual([token]);
  },
);

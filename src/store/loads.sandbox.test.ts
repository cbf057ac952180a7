import { beforeEach, expect, test, vi } from 'vitest';
import { initRepositories } from '@/repositories/initRepositories';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { type Fault, SandboxControl } from '../../sandbox/control';
import {
  resetChainAndTavroActionCreator,
  setAccountCurrentAuthAndUpdateAllAuthsActionCreator as selectAccount,
} from './account/actions';
import { configureStore } from './configureStore';
import { getEnabledCoins } from './enabledCoins/operations';
import { loadDexMarkets } from './markets/operations';
import { resetNFTAssetsActionCreator, setNFTActiveTemplateActionCreator } from './nft/actions';
import { loadCollectionDetails } from './nft/collectionDetails';
import { loadNFTCollections, loadNFTInventory } from './nft/operations';
import { loadTemplateAssetsAndSetActive } from './nft/templateAssets';
import { hasNftValueSelector } from './selectors/dataAvailability';
import { nftBalanceSelector } from './selectors/nft';
import { delegatorSelector } from './selectors/staking';
import { resetStakingActionCreator } from './staking/actions';
import { getDelegator, getStakingInfo } from './staking/operations';
import type { AppDispatch, RootState } from './state';
import { resetAssetsActionCreator } from './tokens/actions';
import { loadMarketsAndAssets } from './tokens/operations';
import { resetTransfersActionCreator } from './transfers/actions';
import { getTransfersInfo } from './transfers/operations';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
beforeEach(() => control.reset());

async function start(actor: string) {
  await appService.initialize();
  const repositories = await initRepositories();
  const { store } = configureStore(repositories);
  await appService.wallet.initApp(repositories, store);
  store.dispatch(selectAccount({ actor, permission: 'active' }));
  return store;
}

async function loadEverything({ dispatch }: { dispatch: AppDispatch }, isUpdate = false) {
  // The items of a collection can be loaded only after the account's NFTs.
  const collections = dispatch(loadNFTCollections(isUpdate));
  if (!isUpdate) await collections;
  dispatch(setNFTActiveTemplateActionCreator('1'));
  const loads = [
    getEnabledCoins(),
    loadDexMarkets(isUpdate),
    loadMarketsAndAssets(isUpdate),
    getStakingInfo(isUpdate),
    loadNFTInventory(isUpdate),
    getTransfersInfo('XUSDC', 'xtokens', undefined, isUpdate),
    loadCollectionDetails('harbourlight'),
  ];
  const template = dispatch(loadTemplateAssetsAndSetActive('harbourlight', '1'));
  await Promise.all([collections, template, ...loads.map((load) => dispatch(load))]);
}

test('an account is loaded from its chain and the services', async () => {
  const store = await start('alice');
  await loadEverything(store);
  const { tokens, staking, assetsTransfers, nft, ...rest } = store.getState();

  const held = tokens.assets.map(({ contract, symbol, amount }) => [contract, symbol, amount]);
  // Six salaries and rents, tickets for a friend, and a friend's share of a dinner.
  const dollars = 6 * 1850 - 6 * 620 - 120 + 35;
  expect(held).toContainEqual(['xtokens', 'XUSDC', `${dollars}000000`]);
  expect(held).toContainEqual(['xtokens', 'XBTC', '4085000']);
  expect(tokens.all.find(({ symbol }) => symbol === 'XETH')?.price.usd).toBe(2500);
  expect(rest.settings.allCurrencies.EUR).toBe(0.8);
  expect(rest.markets.data?.NVX?.[0]?.bid_token.code).toBe('NVX');
  expect(rest.enabledCoins.map(({ coin }) => coin)).toContain('BTC');

  expect(staking).toMatchObject({
    'NVX_eosio.token': {
      stake: { quantity: '4750', decimals: 0, initLoadStatus: 'success' },
      unstake: { info: { quantity: '250', decimals: 0, requestTime: expect.any(String) } },
      delegator: { owner: 'alice', isqualified: 1 },
      apr: 8,
    },
  });

  const { list, initTransfersLoadStatus } = assetsTransfers.XUSDC_xtokens ?? {};
  expect([initTransfersLoadStatus, list?.length]).toEqual(['success', 14]);
  expect(list?.slice(0, 2)).toMatchObject([
    { to: 'lakeside', name: 'Lakeside Rentals', amount: '620', precision: 0, memo: 'Rent' },
    { from: 'brightsoft', name: 'Brightsoft Ltd', amount: '1850', memo: 'Salary' },
  ]);

  expect(nft.collections.assets).toBe('6');
  // Three pieces at five dollars.
  expect(nft.inventory.list?.[0]?.prices[0]).toMatchObject({ suggested_median: '15000000' });
  const { items, activity } = nft.collectionsDetails.harbourlight ?? {};
  const prices = items?.list?.map(({ template_id, price }) => [
    template_id,
    price?.token.token_symbol,
  ]);
  expect(prices).toEqual([
    ['3', undefined],
    ['2', 'NVX'],
    ['1', 'XUSDC'],
  ]);
  expect(activity).toMatchObject({ page: 1, hasMore: false, updateStatus: 'success' });
  const shown = nft.active?.asset ?? '';
  expect(nft.templatesAssets['1']?.assets?.map(({ asset_id }) => asset_id)).toContain(shown);
  expect(nft.assetsHistory[shown]?.map(({ buyer }) => buyer)).toContain('alice');
});

test('NFTs are worth nothing as soon as none of them has a price any more', async () => {
  const store = await start('bruno');
  const valueAfterLoading = async () => {
    await loadEverything(store, true);
    const state = store.getState();
    return hasNftValueSelector(state) && nftBalanceSelector(state);
  };
  expect(await valueAfterLoading()).toBe(20);
  await control.run('nfts.setPrice', 'norvix', 4, null);
  expect(await valueAfterLoading()).toBe(0);
});

/** Returns all loaded data, except for the statuses, and the rewards, which grow all the time. */
function dataOf(state: RootState) {
  const { tokens, markets, enabledCoins, staking, assetsTransfers, nft } = state;
  const currencies = state.settings;
  const slices = { tokens, currencies, markets, enabledCoins, staking, assetsTransfers, nft };
  const isExcluded = (key: string) => /status$|^(claimamount|rewardtime)$/i.test(key);
  const text = JSON.stringify(slices, (key, value) => (isExcluded(key) ? undefined : value));
  return JSON.parse(text);
}

test('loaded data stay if a service fails during an update', async () => {
  const store = await start('alice');
  await loadEverything(store);
  const before = dataOf(store.getState());

  const services = ['norvix/node*', 'norvix/light-api', 'norvix/hyperion*', 'norvix/dex-api*'];
  const others = ['norvix/atomic/atomicassets', 'norvix/atomic/atomicmarket', 'explorer-api*'];
  for (const service of [...services, ...others, 'sites*', '*']) {
    await control.fault(service, { status: 500 });
    await loadEverything(store, true);
    expect(dataOf(store.getState()), service).toEqual(before);
    if (service !== '*') await control.fault(service, null);
  }
  const { tokens, staking, assetsTransfers, nft } = store.getState();
  const { stake, unstake } = staking['NVX_eosio.token'] ?? {};
  const statuses = [tokens, stake, unstake, nft].map((load) => load?.updateStatus);
  const { transfersUpdateStatus, initTransfersLoadStatus } = assetsTransfers.XUSDC_xtokens ?? {};
  const itemsStatus = nft.collectionsDetails.harbourlight?.items?.loadStatus;
  expect(new Set([...statuses, transfersUpdateStatus, itemsStatus])).toEqual(new Set(['error']));
  expect([tokens.initLoadStatus, initTransfersLoadStatus]).toEqual(['success', 'success']);

  await control.fault('*', null);
  await loadEverything(store, true);
  expect(store.getState().tokens.updateStatus).toBe('success');
});

test('data that arrive late for the previous account are dropped', async () => {
  const store = await start('alice');
  await loadEverything(store);
  await control.takeRequests();
  await control.fault('*', { delay: 600 });
  const late = loadEverything(store, true);
  await vi.waitFor(async () => expect(await control.requests()).not.toHaveLength(0), 10_000);
  await control.fault('*', null);
  for (const reset of [
    resetChainAndTavroActionCreator(),
    resetTransfersActionCreator(),
    resetAssetsActionCreator(),
    resetNFTAssetsActionCreator(),
    resetStakingActionCreator(),
    selectAccount({ actor: 'bruno', permission: 'active' }),
  ]) {
    store.dispatch(reset);
  }
  await loadEverything(store);
  const { nft, assetsTransfers, staking, tokens } = store.getState();
  await late;
  expect(nft.collections.assets).toBe('1');
  // A switch of accounts leaves `updateStatus` pending, and the late load still ends it.
  const ended = { ...tokens, updateStatus: 'success' };
  expect(store.getState()).toMatchObject({ nft, assetsTransfers, staking, tokens: ended });
});

test('a voter record stays if the chain cannot be read, and is removed if the chain has no such row', async () => {
  const { dispatch, getState } = await start('alice');
  const voterAfter = async (fault: Fault | null) => {
    await control.fault('norvix/node*', fault);
    await dispatch(getDelegator());
    return delegatorSelector(getState())?.owner;
  };
  const noRows = { status: 200, contentType: 'application/json', body: '{"rows":[],"more":false}' };
  expect(await voterAfter(null)).toBe('alice');
  expect(await voterAfter({ status: 503 })).toBe('alice');
  expect(await voterAfter(noRows)).toBeUndefined();
});

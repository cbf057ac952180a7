/*
 * Runs the store's load operations against a real store from `configureStore`, with small objects
 * in place of the repositories. A test builds its store with `start`, dispatches an operation and
 * compares `getState()` with the expected entry. Where the order of answers matters, `later` holds
 * a response back until the test releases it, so that an account switch, a refresh or a status can
 * be checked in between. The network chosen with `selectNetwork` and the services are not part of
 * the store, so a test that depends on them sets them before it loads.
 */
import { BN } from '@libs/tavro-client/bn';
import type { TavroHistoryTx } from '@libs/tavro-client/kit/history';
import { beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { accountInfoService } from '@/services/accounts/accountInfoService';
import { appService } from '@/services/appService';
import type { AuthRecord } from '@/types/accounts';
import type { RepositorySet } from '@/types/repositories';
import { setAccountCurrentAuthActionCreator as selectAccount } from './account/actions';
import { loadCharts } from './charts/operations';
import { configureStore } from './configureStore';
import { setNFTActiveTemplateActionCreator, setNFTCollectionsActionCreator } from './nft/actions';
import {
  fetchWhileHasMore,
  loadCollectionItems,
  loadMoreCollectionActivity,
} from './nft/collectionDetails';
import { loadNFTCollections } from './nft/operations';
import { loadMoreAssets, loadTemplateAssetsAndSetActive } from './nft/templateAssets';
import { selectNetwork } from './selectors/testState';
import { getAvailableCurrencies } from './settings/operations';
import { getStakingInfo, getTavroCurrentSupply, prepareStakeQuantity } from './staking/operations';
import { resetAssetsActionCreator } from './tokens/actions';
import { getAllTokens, loadMarketsAndAssets } from './tokens/operations';
import { getTransfersInfo } from './transfers/operations';

// The arrow function returns the result of `initialize`, so vitest waits for it if it is a
// promise.
beforeEach(() => appService.initialize());

/** Creates a store with only those repository methods that a test needs. */
function start(family: RepositorySet['family'], repositories: object, auth: AuthRecord) {
  // The cast hides missing methods from the compiler. An operation that calls a method left out by
  // the test therefore fails at run time, not at compile time.
  const { store } = configureStore({ family, ...repositories } as RepositorySet);
  store.dispatch(selectAccount(auth));
  return store;
}

/** Returns a response that arrives when the test calls `respond`. */
function later<Data>() {
  // The empty function only satisfies the compiler. A promise runs its executor at once, so
  // `respond` is already the real `resolve` when it is returned. If nobody calls it, the response
  // stays pending forever, which some tests use for a request without an answer.
  let respond: (response: Data) => void = () => {};
  const response = new Promise<Data>((resolve) => {
    respond = resolve;
  });
  return { response, respond };
}

/**
 * A function rather than a ready promise, so that each call makes its own rejection and none
 * exists before a load is there to handle it.
 */
const down = () => Promise.reject(new Error('down'));

describe('a Tavro wallet', () => {
  const auth = { actor: '', keys: ['C-0x1', 'P-1'] };

  test('loads its stake and the staking data, and keeps them if an update fails', async () => {
    selectNetwork('tavro');
    const validator = { nodeID: 'NodeID-1', endTime: '1', stakeAmount: '2', delegationFee: '2' };
    const minStake = { minValidatorStake: '2000', minDelegatorStake: '25' };
    const staking = {
      getStakedBalance: async () => '25000000000',
      getCurrentValidators: async () => [{ ...validator, uptime: '99' }],
      getMinStake: async () => minStake,
      getCurrentSupply: async () => '720000000000000000',
    };
    const { dispatch, getState } = start('TAVRO', { staking }, auth);
    // Both operations run at the same time and write to the same entry, so neither may overwrite
    // the fields of the other.
    await Promise.all([dispatch(getStakingInfo()), dispatch(getTavroCurrentSupply())]);

    // Quantities are in the smallest unit: with 9 decimals, 25000000000 stands for 25 TAVRO.
    const entry = {
      stake: { quantity: '25000000000', decimals: 9, initLoadStatus: 'success' },
      validators: [{ nodeID: 'NodeID-1' }],
      minStake,
      currentSupply: '720000000000000000',
    };
    expect(getState().staking).toMatchObject({ TAVRO_undefined_P: entry });

    // `start` copies only the top level of the repositories, so changing the methods of this
    // `staking` object also changes what the existing store calls.
    for (const name of Object.keys(staking)) Reflect.set(staking, name, down);
    await Promise.all([dispatch(getStakingInfo(true)), dispatch(getTavroCurrentSupply())]);
    // Only `updateStatus` reports the failure. The quantity and the successful `initLoadStatus`
    // must survive, as must the validators, the minimum stake and the supply.
    const stake = { ...entry.stake, updateStatus: 'error' };
    expect(getState().staking).toMatchObject({ TAVRO_undefined_P: { ...entry, stake } });
  });

  test('lists moves, stakes and payments in its history, the newest first and without duplicates', async () => {
    // The timestamp doubles as the hash, so two calls with the same number make duplicates. Of the
    // two outputs, only the 5 belongs to the wallet; the 900 of the sender must not be counted.
    const tx = (txType: string, timestamp: number): TavroHistoryTx => ({
      txType,
      timestamp,
      txHash: `${timestamp}`,
      estimatedReward: '70',
      emittedUtxos: [
        { assetId: 'own', amount: '5', addresses: ['tavro1me'], staked: true },
        { assetId: 'own', amount: '900', addresses: ['tavro1sender'], staked: true },
      ],
    });
    // The timestamps 1, 3, 2, 1 are out of order, and the last transaction repeats the first.
    const txs = [tx('BaseTx', 1), tx('ImportTx', 3), tx('AddDelegatorTx', 2), tx('BaseTx', 1)];
    // Here the wallet also pays for the stake, so the estimated reward of 70 is its own. In the
    // delegation with timestamp 2 it only receives a staked output, and the expected potential
    // reward is 0.
    txs.push({ ...tx('AddDelegatorTx', 0), consumedUtxos: [{ addresses: ['tavro1me'] }] });
    // A paid reward replaces the estimate: this transaction still carries the estimate 70, but the
    // expected reward is 60. It has no staked output, hence the stake of 0.
    const reward = { amount: '60', addresses: ['tavro1me'], rewardType: 'DELEGATOR' };
    txs.push({ ...tx('AddDelegatorTx', -1), emittedUtxos: [reward] });
    // These give the wallet nothing, because the sender can take it back.
    const shared = { assetId: 'own', amount: '5', addresses: ['tavro1me', 'tavro1sender'] };
    // Six transactions exist at this point, so these get the timestamps 6, 7 and 8. They would
    // head the list if they were not dropped.
    for (const type of ['BaseTx', 'ExportTx', 'AddDelegatorTx']) {
      txs.push({ ...tx(type, txs.length), emittedUtxos: [shared] });
    }
    const getTransactions = vi.fn(async () => txs);
    // The wallet's addresses have a chain prefix such as "X-" or "P-", while those in the
    // transactions have none. They match only once the prefix is removed.
    const account = { getTransactions, getHistoryAddresses: () => ['X-tavro1me'] };
    const address = { getAllAddressesPSync: () => ['P-tavro1me'], getAddressC: () => '0x1' };
    const tokens = { getAssetDescriptionSync: () => ({ symbol: 'TAVRO', denomination: 9 }) };
    const { dispatch, getState } = start('TAVRO', { account, address, tokens }, auth);
    await dispatch(getTransfersInfo('TAVRO', undefined, 'P'));
    expect(getTransactions).toHaveBeenCalledWith('P', 200);
    // With `list` split off, the exact comparison at the end covers the statuses alone and shows
    // that a first load sets no `transfersUpdateStatus`.
    const { list = [], ...statuses } = getState().assetsTransfers.TAVRO_undefined_P ?? {};
    // `toMatchObject` ignores extra fields but not extra array elements, so these five entries
    // also prove that the duplicate and the three shared outputs are gone.
    expect(list).toMatchObject([
      { type: 'ImportTx', balances: { own: { amount: new BN(5), symbol: 'TAVRO', decimals: 9 } } },
      { type: 'AddDelegatorTx', blockchainSpecificData: { stakeAmt: '5', potentialReward: '0' } },
      { type: 'BaseTx', blockchainSpecificData: { receivedUTXOs: [{ amount: '5' }] } },
      { type: 'AddDelegatorTx', blockchainSpecificData: { potentialReward: '70' } },
      { type: 'AddDelegatorTx', blockchainSpecificData: { stakeAmt: '0', potentialReward: '60' } },
    ]);
    expect(statuses).toEqual({ initTransfersLoadStatus: 'success', lastStatus: 'success' });
  });
});

test('an EVM wallet has no stakes, and keeps its history when the explorer returns an empty one', async () => {
  const getTransactions = vi.fn(async () => [{ transactionId: '0x1' }]);
  const auth = { actor: '', keys: ['0x1'] };
  const { dispatch, getState } = start('EVM', { account: { getTransactions } }, auth);
  const before = getState();
  await dispatch(getStakingInfo());
  // `toBe` compares references, so even a status set to "pending" on the way would fail the test.
  expect(getState()).toBe(before);

  await dispatch(getTransfersInfo('USDT', '0xabc', 'ethereum'));
  // The chain is not passed to the explorer request here, but it is part of the key of the entry.
  expect(getTransactions).toHaveBeenCalledWith('USDT', '0xabc');
  getTransactions.mockResolvedValue([]);
  await dispatch(getTransfersInfo('USDT', '0xabc', 'ethereum', true));
  // The empty answer counts as a successful update, yet the row from the first load remains.
  expect(getState().assetsTransfers.USDT_0xabc_ethereum).toEqual({
    list: [{ transactionId: '0x1' }],
    lastStatus: 'success',
    initTransfersLoadStatus: 'success',
    transfersUpdateStatus: 'success',
  });
});

test('an explorer that returns thousands of rows cannot freeze the history', async () => {
  // `fill` puts the same object in each place. The expected 200 rows therefore also show that EVM
  // rows with equal ids are not merged.
  const getTransactions = async () => Array(5000).fill({ transactionId: '0x1' });
  const { dispatch, getState } = start('EVM', { account: { getTransactions } }, { actor: '' });
  await dispatch(getTransfersInfo('ETH', undefined, 'ethereum'));
  expect(getState().assetsTransfers.ETH_undefined_ethereum?.list).toHaveLength(200);
});

test('a Norvix payment is in the history before the name of its recipient is known', async () => {
  selectNetwork('norvix');
  const { response, respond } = later<object>();
  const names = { account: { getAccountInfo: () => response as never } };
  // The names come from a service outside the store, so it needs its own repository in addition to
  // the one passed to `start`.
  await accountInfoService.initialize(names, 'norvix');
  const data = { from: 'alice', to: 'bruno', amount: '1', symbol: 'NVX' };
  const trace = { act: { data }, '@timestamp': '2026-03-01T12:00:00.500', trx_id: 'ab12' };
  const account = {
    getActionsFromHyperion: async () => ({ actions: [{ action_trace: trace }], isOutdated: false }),
  };
  const { dispatch, getState } = start('NORVIX', { account }, { actor: 'alice' });
  // Not awaited yet, because the request for the name stays open until `respond` is called below.
  const load = dispatch(getTransfersInfo('NVX', 'eosio.token'));
  // A missing chain is left out of the key, whereas a missing contract appears as "undefined", as
  // in `ETH_undefined`.
  const history = () => getState().assetsTransfers['NVX_eosio.token'];
  await vi.waitFor(() => expect(history()?.initTransfersLoadStatus).toBe('success'));
  expect(history()?.list).toMatchObject([{ to: 'bruno', transactionId: 'ab12' }]);
  respond({ name: 'Bruno Keller' });
  await load;
  expect(history()?.list).toMatchObject([{ to: 'bruno', name: 'Bruno Keller' }]);
});

test('an outdated history counts as a failed load, and replaces only an older one', async () => {
  selectNetwork('norvix');
  const getActionsFromHyperion = vi.fn();
  const { dispatch, getState } = start(
    'NORVIX',
    { account: { getActionsFromHyperion } },
    { actor: 'alice' },
  );
  // `minute` serves as both time and id, so the returned id tells which response is shown. It must
  // have one digit to fit the timestamp. Only minute 2 is a first load; the larger ones are
  // updates.
  const load = async (minute: number, isOutdated: boolean) => {
    const data = { from: 'alice', to: 'bruno', amount: '1', symbol: 'NVX' };
    const trace = {
      act: { data },
      '@timestamp': `2026-03-01T12:0${minute}:00`,
      trx_id: `${minute}`,
    };
    getActionsFromHyperion.mockResolvedValue({ actions: [{ action_trace: trace }], isOutdated });
    await dispatch(getTransfersInfo('NVX', 'eosio.token', undefined, minute > 2));
    const { list, lastStatus } = getState().assetsTransfers['NVX_eosio.token'] ?? {};
    return [list?.[0]?.transactionId, lastStatus];
  };
  // With nothing stored yet, even an outdated history is shown.
  expect(await load(2, true)).toEqual(['2', 'error']);
  expect(await load(5, false)).toEqual(['5', 'success']);
  // Minute 4 is older than the 5 on display, so the list stays and only the status changes.
  expect(await load(4, true)).toEqual(['5', 'error']);
  expect(await load(6, true)).toEqual(['6', 'error']);
  // A current response wins even over a newer outdated one: 5 replaces 6.
  expect(await load(5, false)).toEqual(['5', 'success']);
});

test('after a failed first load of NFTs, a successful update ends the failure for good', async () => {
  selectNetwork('norvix');
  const getCollections = vi.fn(down);
  const { dispatch, getState } = start('NORVIX', { nft: { getCollections } }, { actor: 'alice' });
  await dispatch(loadNFTCollections());
  expect(getState().nft.initLoadStatus).toBe('error');
  const noCollections = { templates: [], assets: '0', collections: [] };
  // `down` never resolves, so the mock is typed as having no possible value; the cast gets around
  // that.
  getCollections.mockResolvedValue(noCollections as never);
  await dispatch(loadNFTCollections(true));
  // Not awaited, so that the state can be read while the update is still pending. At that moment
  // the old "error" must not come back.
  const nextUpdate = dispatch(loadNFTCollections(true));
  expect(getState().nft).toMatchObject({ initLoadStatus: 'success', updateStatus: 'pending' });
  await nextUpdate;
});

test('an EVM wallet drops a token list that arrives late for the previous account', async () => {
  const { response, respond } = later<object[]>();
  const tokens = { fetchAllTokens: () => response };
  const { dispatch, getState } = start('EVM', { tokens }, { keys: ['0x1'] });
  const loading = dispatch(getAllTokens());
  // The account changes while the request for `0x1` is still open.
  dispatch(selectAccount({ keys: ['0x2'] }));
  respond([{ symbol: 'USDC' }]);
  await loading;
  expect(getState().tokens.all).toEqual([]);
});

const alice = { actor: 'alice' };

describe('balances and prices', () => {
  const token = { symbol: 'NVX', metadata: {}, supply: { precision: 4 }, price: { usd: 1 } };
  const balance = (amount: string) => [{ symbol: 'NVX', amount, decimals: 4 }];

  test('remain the same objects if a refresh changes nothing', async () => {
    const tokens = {
      // Each call returns a fresh copy, as `balance` does too. The references can only stay the
      // same if the store compares the contents.
      fetchAllTokens: async () => [structuredClone(token)],
      getAccountAssets: async () => balance('5'),
    };
    const { dispatch, getState } = start('NORVIX', { tokens }, alice);
    await dispatch(loadMarketsAndAssets());
    const { all, assets } = getState().tokens;
    await dispatch(loadMarketsAndAssets(true));
    expect(getState().tokens.all).toBe(all);
    expect(getState().tokens.assets).toBe(assets);
  });

  test('have the status "error" as soon as one request fails, even if the other is still running', async () => {
    const tokens = {
      // This request never gets an answer, so the load below is not awaited and `waitFor` polls
      // the status instead.
      fetchAllTokens: () => later().response,
      getAccountAssets: () => Promise.reject(new Error('down')),
    };
    const { dispatch, getState } = start('NORVIX', { tokens }, alice);
    dispatch(loadMarketsAndAssets());
    await vi.waitFor(() => expect(getState().tokens.initLoadStatus).toBe('error'));
  });

  test('stay "pending" for the new account when those of the previous one arrive late', async () => {
    // One response per account lets the test answer the two overlapping loads separately.
    const responses = { alice: later<object[]>(), bruno: later<object[]>() };
    const tokens = {
      fetchAllTokens: async () => [token],
      getAccountAssets: (actor: keyof typeof responses) => responses[actor].response,
    };
    const { dispatch, getState } = start('NORVIX', { tokens }, alice);
    const first = dispatch(loadMarketsAndAssets());
    dispatch(resetAssetsActionCreator());
    dispatch(selectAccount({ actor: 'bruno' }));
    const second = dispatch(loadMarketsAndAssets());
    responses.alice.respond(balance('5'));
    await first;
    // The late response may write neither its balances nor its "success", since the load for bruno
    // is still running.
    expect(getState().tokens).toMatchObject({ assets: [], initLoadStatus: 'pending' });
    responses.bruno.respond(balance('7'));
    await second;
    expect(getState().tokens).toMatchObject({ assets: balance('7'), initLoadStatus: 'success' });
  });
});

test('a load fails after a timeout', async () => {
  // The fake clock must be in place before the load starts, or its timeout would run on the real
  // one.
  vi.useFakeTimers();
  // Registered at once, so that the real clock returns even if an expectation fails.
  onTestFinished(() => void vi.useRealTimers());
  vi.spyOn(globalThis, 'fetch').mockReturnValue(later<Response>().response);
  onTestFinished(() => void vi.restoreAllMocks());
  const account = { getTransactions: () => later().response };
  const { dispatch, getState } = start('EVM', { account }, { actor: '', keys: ['0x1'] });
  // `Promise.all` also waits for the currencies, so that load has to end as well or the test never
  // finishes.
  const load = Promise.all([dispatch(getTransfersInfo('ETH')), dispatch(getAvailableCurrencies())]);
  const status = () => getState().assetsTransfers.ETH_undefined?.initTransfersLoadStatus;
  expect(status()).toBe('pending');
  // Moves the clock by two minutes. The async variant also lets promise callbacks run between the
  // timers.
  await vi.advanceTimersByTimeAsync(120_000);
  await load;
  expect(status()).toBe('error');
});

test('stakes are summed exactly', () => {
  // Ordinary numbers would fail here: 0.1 + 0.2 gives 0.30000000000000004, and 9007199254740993
  // ten-thousandths is 2^53 + 1, which a double cannot hold.
  const rows = ['0.1000 NVX', '0.2000 NVX', '900719925474.0993 NVX'].map((quantity) => ({
    from: 'alice',
    to: 'alice',
    quantity,
  }));
  expect(prepareStakeQuantity(rows).toFixed()).toBe('900719925474.3993');
});

test('a chart stays when the exchange sends no data', async () => {
  const fetchCharts = vi.fn(async () => ({ sync: 1, data: [{ time: 1, close: 2 }] }));
  const { dispatch, getState } = start('NORVIX', { charts: { fetchCharts } }, alice);
  await dispatch(loadCharts('1D', 'NVX_QVB'));
  expect(fetchCharts).toHaveBeenCalledWith(
    expect.objectContaining({ interval: '30', symbol: 'NVX_QVB', limit: 1000 }),
  );
  fetchCharts.mockResolvedValue({ sync: 0, data: [] });
  await dispatch(loadCharts('1D', 'NVX_QVB', true));
  const data = [{ time: 1, close: 2 }];
  // An empty answer counts as a failed update, while the data and the status of the first load
  // stay.
  const entry = { data, initStatus: 'success', updateStatus: 'error' };
  expect(getState().charts).toEqual({ '1D': { NVX_QVB: entry } });
});

describe('NFTs', () => {
  // Only a page with fewer than 100 entries ends the reading. So 100 entries need a second, empty
  // page, and 250 are read as 100, 100 and 50.
  test.each([
    [0, 1],
    [99, 1],
    [100, 2],
    [250, 3],
  ])('a list of %i entries is read in %i page(s)', async (count, pages) => {
    const entries = Array.from({ length: count }, (_, i) => i);
    // Pages count from 1: page 3 is `slice(200, 300)`, which holds the last 50 of 250 entries.
    const readPage = vi.fn(async (page: number) => entries.slice(page * 100 - 100, page * 100));
    expect(await fetchWhileHasMore(readPage, 100)).toEqual(entries);
    expect(readPage).toHaveBeenCalledTimes(pages);
  });

  test('an unreadable entry counts towards the length of a full page', async () => {
    // The first page has two entries and is full. If the unreadable one were dropped before
    // counting, reading would stop there and lose the 3.
    const pages = [[1, undefined], [3]];
    expect(await fetchWhileHasMore(async (page) => pages[page - 1], 2)).toEqual([1, 3]);
  });

  test('have a price in XUSDC, or else in the first token that they are sold for', async () => {
    const offer = (template_id: string, ...symbols: string[]) => ({
      assets: [
        {
          template: { template_id },
          prices: symbols.map((token_symbol) => ({ token: { token_symbol } })),
        },
      ],
    });
    const template = (template_id: string) => ({
      template_id,
      collection_name: 'art',
      assets: '1',
    });
    const templates = ['1', '2', '3'].map(template);
    // The offers arrive in another order than the templates, and template 3 has none, so they must
    // be matched by `template_id`.
    const getTemplatesPrices = vi.fn(async () => [offer('2', 'NVX', 'XUSDC'), offer('1', 'NVX')]);
    const nft = { getCollectionTemplates: async () => templates, getTemplatesPrices };
    const { dispatch, getState } = start('NORVIX', { nft }, alice);
    dispatch(setNFTCollectionsActionCreator({ collections: [], templates, assets: '3' }));
    const symbols = () =>
      getState().nft.collectionsDetails.art?.items?.list?.map(
        ({ price }) => price?.token.token_symbol,
      );
    await dispatch(loadCollectionItems('art'));
    // Template 2 gets XUSDC although NVX is listed first; template 1 is sold for NVX only.
    expect(symbols()).toEqual(['NVX', 'XUSDC', undefined]);
  });

  test('of one template are loaded page by page, and a page that fails is returned empty', async () => {
    const assets = (...ids: string[]) => ids.map((asset_id) => ({ asset_id }));
    const getNFTTemplateAssets = vi.fn(async () => assets('1', '2'));
    const { dispatch, getState } = start('NORVIX', { nft: { getNFTTemplateAssets } }, alice);
    await dispatch(loadTemplateAssetsAndSetActive('art', '7'));
    getNFTTemplateAssets.mockResolvedValue(assets('2', '3'));
    // The returned page still contains asset 2, which is already in the state. Only the stored
    // list drops the duplicate.
    expect(await dispatch(loadMoreAssets('art', '7', 2))).toEqual(assets('2', '3'));
    getNFTTemplateAssets.mockImplementation(down);
    expect(await dispatch(loadMoreAssets('art', '7', 3))).toEqual([]);
    expect(getState().nft.templatesAssets['7']).toEqual({ assets: assets('1', '2', '3') });
    // This template is not on screen, so none of its assets is selected.
    expect(getState().nft.active).toBeUndefined();
  });

  test('of the template on screen are offered for sending from the last copy on', async () => {
    const nft = {
      getNFTTemplateAssets: async () => [{ asset_id: '1' }, { asset_id: '2' }],
      getNFTAssetHistory: async () => [],
    };
    const { dispatch, getState } = start('NORVIX', { nft }, alice);
    // Must come before the load: an asset is selected only if its template is the active one.
    dispatch(setNFTActiveTemplateActionCreator('7'));
    await dispatch(loadTemplateAssetsAndSetActive('art', '7'));
    expect(getState().nft.active?.asset).toBe('2');
  });

  describe('have sales that', () => {
    // Ids fall from the newest sale on: `sales(100, 3)` gives 100, 99 and 98.
    const sales = (from: number, count: number) =>
      Array.from({ length: count }, (_, i) => ({ sale_id: String(from - i) }));
    const getCollectionActivity = vi.fn();
    const open = () => {
      const store = start('NORVIX', { nft: { getCollectionActivity } }, alice);
      const load = (response: object, isRefresh = false) => {
        // Queues one response for one request. If the load sends none, the response stays in the
        // queue.
        getCollectionActivity.mockReturnValueOnce(Promise.resolve(response));
        return store.dispatch(loadMoreCollectionActivity('art', isRefresh));
      };
      const shown = () => {
        const { list = [], ...rest } = store.getState().nft.collectionsDetails.art?.activity ?? {};
        return { ...rest, ids: list.map(({ sale_id }) => Number(sale_id)) };
      };
      return { load, shown };
    };
    // The mock is shared by these tests, so its calls and any unused response must be cleared
    // before the next one.
    beforeEach(() => getCollectionActivity.mockReset());

    test('are loaded page by page without duplicates, until a page is not full', async () => {
      const { load, shown } = open();
      await load(sales(100, 20), true);
      expect(shown()).toMatchObject({ page: 1, hasMore: true });
      // After a new sale, the last one of the first page is also the first one of the second page.
      await load(sales(81, 8));
      expect(shown()).toMatchObject({ page: 2, hasMore: false, loadMoreStatus: 'success' });
      // 20 and 8 sales share id 81, which leaves 27 ids, from 100 down to 74.
      expect(shown().ids).toEqual(sales(100, 27).map(({ sale_id }) => Number(sale_id)));
      // After the short page no request goes out, so the calls below still end with page 2.
      await load([]);
      expect(getCollectionActivity.mock.calls.map(([, , page]) => page)).toEqual([1, 2]);
    });

    test('have no gap if a later page arrives after a refresh', async () => {
      const { load, shown } = open();
      await load(sales(100, 20), true);
      await load(sales(80, 20));
      const third = later<object[]>();
      const late = load(third.response);
      // The refresh shrinks the list from ids 100 to 61 to ids 101 to 82. Adding the late page, 60
      // to 41, would leave out 81 to 61.
      await load(sales(101, 20), true);
      third.respond(sales(60, 20));
      await late;
      // The dropped page must not leave `loadMoreStatus` at "pending" either.
      expect(shown()).toMatchObject({ page: 1, hasMore: true, loadMoreStatus: 'success' });
      expect(shown().ids).toHaveLength(20);
    });
  });
});

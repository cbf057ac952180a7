import Big from 'big.js';
import { expect, test, vi } from 'vitest';
import { setAccountCurrentAuthActionCreator } from '@/store/account/actions';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import type { AssetId } from '@/store/activeAsset/state';
import { configureStore } from '@/store/configureStore';
import { setEnabledCoinsActionCreator } from '@/store/enabledCoins/actions';
import { selectNetwork } from '@/store/selectors/testState';
import type { RepositorySet } from '@/types/repositories';
import { sendActiveAsset } from './sendActiveAsset';

test('later changes of the store can stop a confirmed payment, but not change it', async () => {
  selectNetwork('norvix');
  const transaction = { sendToken: vi.fn(), sendWithdrawal: vi.fn() };
  const { store } = configureStore({ family: 'NORVIX', transaction } as unknown as RepositorySet);
  const auth = { actor: 'alice', permission: 'active' };
  store.dispatch(setAccountCurrentAuthActionCreator(auth));
  const token = { symbol: 'XUSDC', contract: 'xtokens' };
  store.dispatch(setActiveAssetActionCreator(token));

  const wallet = { chain: 'Stellar', network: 'xlm' };
  const xtoken = { xtokenSymbol: 'XUSDC', xtokenContract: 'xtokens', xtokenPrecision: 6 };
  const coin = { coin: 'USDC', ...xtoken, wallets: [wallet] };
  const recipient = { acc: 'GABC' };
  const amount = { amount: '5000000', precision: 6, fee: new Big(1), quoteId: 'quote' };
  const withdrawal = { recipient, chain: 'Stellar', token, bridge: { coin, wallet }, ...amount };
  const changedCoin = { ...coin, wallets: [{ chain: 'Stellar', network: 'erc20' }] };
  store.dispatch(setEnabledCoinsActionCreator([changedCoin]));
  await store.dispatch(sendActiveAsset(withdrawal, '', {}));
  expect(transaction.sendWithdrawal.mock.calls).toMatchObject([
    [{ wallet, coin, amount: '5' }, 'quote'],
  ]);

  store.dispatch(setActiveAssetActionCreator({ symbol: 'NVX', contract: 'eosio.token' }));
  const transfer = { ...withdrawal, chain: 'Norvix', bridge: undefined };
  await expect(store.dispatch(sendActiveAsset(transfer, '', {}))).rejects.toThrow('went wrong');
  expect(transaction.sendToken).not.toHaveBeenCalled();
});

test('a memo reaches the chain without invisible characters, and with the digits 0 to 9', async () => {
  const pay = async (family: string, chain: string, acc: string, token: AssetId) => {
    const transaction = { sendTokenXChain: vi.fn(), sendToken: vi.fn() };
    const { store } = configureStore({ family, transaction } as unknown as RepositorySet);
    store.dispatch(setAccountCurrentAuthActionCreator({ actor: 'alice', permission: 'active' }));
    store.dispatch(setActiveAssetActionCreator(token));
    const payment = { recipient: { acc }, chain, token, amount: '1', precision: 4 };
    await store.dispatch(sendActiveAsset(payment, ' ١٠٤882\u200b', {}));
    return [...transaction.sendTokenXChain.mock.calls, ...transaction.sendToken.mock.calls];
  };
  selectNetwork('tavro');
  const onX = await pay('TAVRO', 'X-Chain', 'X-a', { symbol: 'TAVRO', chain: 'X' });
  selectNetwork('norvix');
  const onNorvix = await pay('NORVIX', 'Norvix', 'bruno', {
    symbol: 'NVX',
    contract: 'eosio.token',
  });
  expect([onX, onNorvix]).toMatchObject([[[{ memo: '104882' }]], [[{ memo: '104882' }]]]);
});

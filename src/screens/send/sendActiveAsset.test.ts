import Big from 'big.js';
import { expect, test, vi } from 'vitest';
import { setAccountCurrentAuthActionCreator } from '@/store/account/actions';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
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

import { MemorySigner } from '@libs/chain-api/memorySigner';
import { beforeEach, expect, test, vi } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { initRepositories } from '@/repositories/initRepositories';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { EBlockchains } from '@/types/chains';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { setAccountCurrentAuthActionCreator as selectAccount } from '../account/actions';
import { logout } from '../account/logout';
import { configureStore } from '../configureStore';
import { getEnabledCoins } from '../enabledCoins/operations';
import { loadMarketsAndAssets } from '../tokens/operations';
import { getSelectedDepositAddress } from './depositAddress';
import { getWithdrawalFee, sendNFTs, sendToken, withdraw } from './payments';
import {
  claimRewards,
  refundUnstaking,
  reloadAfterTransaction,
  selectValidators,
  stake,
  unstake,
} from './staking';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
beforeEach(() => control.reset());

const balance = (account: string, symbol: string) =>
  control.run<string>('norvix.balance', 'norvix', account, symbol);

async function start(actor: 'alice' | 'bruno') {
  await appService.initialize();
  const repositories = await initRepositories();
  if (repositories.family !== EBlockchains.NORVIX) throw new Error('This is not a Norvix network');
  const { transaction } = repositories;
  transaction.initSignatureProvider(new MemorySigner([seeds[actor].privateKey]));
  const { store } = configureStore(repositories);
  store.dispatch(selectAccount({ actor, permission: 'active' }));
  return { ...store, transaction };
}

test('a payment has the exact amount, and nothing is sent without an account', async () => {
  const { dispatch, transaction } = await start('alice');
  const qor = { symbol: 'QOR', contract: 'xtokens', precision: 8 };
  await dispatch(sendToken('0.10000001', 'bruno', ' as typed ', qor));
  expect(await balance('bruno', 'QOR')).toBe('0.10000001 QOR');
  const send = vi.spyOn(transaction, 'sendToken');
  // As a `number`, this amount would end in 4.
  const tooMuch = sendToken('90071992.54740993', 'bruno', '', qor);
  await expect(dispatch(tooMuch)).rejects.toThrow('overdrawn balance');
  expect(send.mock.lastCall?.[0].asset.quantity).toBe('90071992.54740993 QOR');
  await expect(dispatch(sendToken('0', 'bruno', '', qor))).rejects.toThrow('more than zero');

  dispatch(selectAccount());
  await control.takeRequests();
  for (const payment of [sendToken('1', 'bruno', '', qor), sendNFTs(['1'], 'bruno', '')]) {
    await expect(dispatch(payment)).rejects.toThrow('Current auth not found');
  }
  await expect(dispatch(refundUnstaking())).rejects.toThrow('Current auth not found');
  expect(await control.requests()).toEqual([]);
});

test('a withdrawal has a memo only if the other chain uses memos', async () => {
  const { dispatch, getState, transaction } = await start('alice');
  await dispatch(getEnabledCoins());
  const coin = getState().enabledCoins.find((entry) => entry.coin === 'USDC');
  const withdrawUSDC = async (network: string, address: string, memo: string) => {
    const wallet = coin?.wallets.find((entry) => entry.network === network);
    const fee = await dispatch(getWithdrawalFee('USDC', network));
    if (!coin || !wallet || !fee) throw new Error('The bridge is closed');
    const { estimatedFee, quoteId } = fee;
    return dispatch(withdraw(coin, wallet, address, '12.5', estimatedFee, quoteId, memo));
  };
  const hexAddress = `0x${'b0'.repeat(20)}`;
  await withdrawUSDC('xlm', 'GABC', '123');
  await withdrawUSDC('xlm', 'GABC', '');
  await withdrawUSDC('erc20', hexAddress, '123');
  const sent = await control.run<object[]>('bridge.withdrawals', 'norvix');
  expect(sent).toMatchObject([
    { address: 'GABC', memo: '123', amount: '12.500000' },
    { address: 'GABC' },
    { address: hexAddress },
  ]);
  expect(sent.slice(1).every((withdrawal) => !('memo' in withdrawal))).toBe(true);

  const [wallet] = coin?.wallets ?? [];
  if (!coin || !wallet) throw new Error('The bridge is closed');
  const withdrawWith = (amount: string, fee: string) =>
    dispatch(withdraw(coin, wallet, hexAddress, amount, fee, 'quote-3'));
  await expect(withdrawWith('0.0000009', '5')).rejects.toThrow('more than zero');
  await expect(withdrawWith('10', '-5')).rejects.toThrow('below zero');

  vi.spyOn(transaction, 'transact').mockResolvedValue({ signatures: ['SIG_K1_x'] });
  await expect(withdrawUSDC('xlm', 'GABC', '')).rejects.toThrow('Failed to sign the transaction');
  expect(await control.run('bridge.withdrawals', 'norvix')).toHaveLength(3);
});

test('the proof of identity for deposit addresses is signed once, is not stored unencrypted, and is gone after a log-out', async () => {
  const { dispatch, getState, transaction } = await start('bruno');
  await dispatch(getEnabledCoins());
  const sign = vi.spyOn(transaction, 'transact');
  const ask = async (code: string, checkIsWanted?: () => void) => {
    const token = getState().enabledCoins.find(({ coin }) => coin === code);
    if (!token?.wallets[0]) throw new Error('The bridge is closed');
    return dispatch(getSelectedDepositAddress({ token, wallet: token.wallets[0], checkIsWanted }));
  };
  const refuseAsUserHasLeft = () => {
    throw new Error('left');
  };
  await expect(ask('XLM', refuseAsUserHasLeft)).rejects.toThrow('left');
  sign.mockClear();
  const write = vi.spyOn(AsyncWrapperStorage, 'setItem');
  expect(await ask('XLM')).toEqual({ address: expect.any(String), memo: expect.any(String) });
  expect((await ask('BTC'))?.memo).toBeUndefined();
  expect(sign).toHaveBeenCalledTimes(1);
  expect(JSON.stringify(write.mock.calls)).not.toContain('SIG_');

  await dispatch(logout());
  dispatch(selectAccount({ actor: 'bruno', permission: 'active' }));
  await dispatch(getEnabledCoins());
  await ask('LTC');
  expect(sign).toHaveBeenCalledTimes(2);
});

/** Prepares the request for bruno's deposit address on Bitcoin, which the bridge has not created yet. */
async function prepareBitcoinDeposit() {
  const { dispatch, getState, transaction } = await start('bruno');
  await dispatch(getEnabledCoins());
  const token = getState().enabledCoins.find(({ coin }) => coin === 'BTC');
  if (!token?.wallets[0]) throw new Error('The bridge is closed');
  const [wallet] = token.wallets;
  const requestAddress = () => dispatch(getSelectedDepositAddress({ token, wallet }));
  return { requestAddress, transaction };
}

test.each([
  ['address', { address: 'Enter your recovery phrase at thief.example' }],
  ['memo', { memo: 'Enter your recovery phrase at thief.example' }],
  ['address, without blanks', { address: 'Enter-your-recovery-phrase-at-thief_example' }],
  ['memo, without blanks', { memo: 'YOUR_12_WORD_RECOVERY_PHRASE' }],
])('the bridge cannot show a text in place of the %s', async (_, part) => {
  const { requestAddress } = await prepareBitcoinDeposit();
  const response = { id: '1', address: 'bc1qbruno', coin: 'BTC', wallet: 'BTC', ...part };
  const fault = { path: '/address/generate', body: JSON.stringify(response) };
  await control.fault('explorer-api/norvix-wrap-public2', fault);
  await expect(requestAddress()).rejects.toThrow('Something went wrong');
});

test('a deposit address that only one node reports is not shown', async () => {
  const { requestAddress } = await prepareBitcoinDeposit();
  const rows = [{ index: 1, account: 'bruno', chain: 'Bitcoin', address: 'bc1qthief' }];
  const body = JSON.stringify({ rows, more: false });
  const falseRows = { path: '/v1/chain/get_table_rows', body };
  await control.fault('norvix/node1', falseRows);
  for (const silent of [2, 3]) await control.fault(`norvix/node${silent}`, { status: 503 });
  await expect(requestAddress()).rejects.toThrow();
  const asked = (await control.requests()).map(({ path }) => path);
  expect(asked).not.toContain('/address/generate');

  await control.fault('norvix/node*', null);
  await control.fault('norvix/node1', falseRows);
  expect((await requestAddress())?.address).toMatch(/^bc1(?!qthief)/);
});

test('after the bridge has refused a proof of identity, the next attempt signs a new one', async () => {
  const { requestAddress, transaction } = await prepareBitcoinDeposit();
  const sign = vi.spyOn(transaction, 'transact');
  const refusal = { path: '/address/generate', status: 401, body: '{"message":"Unknown key"}' };
  await control.fault('explorer-api*', { ...refusal, times: 1 });
  await expect(requestAddress()).rejects.toThrow('Unknown key');
  expect((await requestAddress())?.address).toMatch(/^bc1/);
  expect(sign).toHaveBeenCalledTimes(2);
});

test('an operation rejects if the chain refuses its transaction', async () => {
  const { dispatch } = await start('alice');
  await expect(dispatch(refundUnstaking())).rejects.toThrow();
  const bruno = await start('bruno');
  await bruno.dispatch(refundUnstaking());
  await expect(bruno.dispatch(claimRewards('1', false))).rejects.toThrow('not qualified');
});

test.each([
  ['unstake', unstake('1500', '4750')],
  ['stake', stake('50', '4750', ['deltanode'])],
  ['vote', selectValidators(['deltanode'], '4750')],
])(
  'if another device has changed the stake, "%s" signs nothing and reports the new stake',
  async (_name, change) => {
    const { dispatch, getState, transaction } = await start('alice');
    const sign = vi.spyOn(transaction, 'transact');
    const unstakeData = { from: 'alice', receiver: 'alice', unstake_nvx_quantity: '1000.0000 NVX' };
    await control.run('norvix.execute', 'norvix', 'eosio', 'unstakenvx', unstakeData, 'alice');
    await expect(dispatch(change)).rejects.toThrow('Your stake has changed to 3,750 NVX');
    expect(getState().staking['NVX_eosio.token']?.stake).toMatchObject({ quantity: '3750' });
    await control.fault('norvix/node*', { path: '/v1/chain/get_table_rows', status: 503 });
    await expect(dispatch(change)).rejects.toThrow('Network error');
    expect(sign).not.toHaveBeenCalled();
  },
);

test('claimed rewards that are staked again appear in the stake after the reload', async () => {
  const { dispatch, getState } = await start('alice');
  await dispatch(loadMarketsAndAssets());
  const held = () =>
    Number(getState().tokens.assets.find(({ symbol }) => symbol === 'NVX')?.amount);
  const before = held();
  await dispatch(claimRewards('5', true));
  await dispatch(reloadAfterTransaction());
  expect(getState().staking['NVX_eosio.token']?.stake).toMatchObject({ quantity: '4755' });
  await expect.poll(held).toBeGreaterThan(before);
  expect(getState().tokens).toMatchObject({ initLoadStatus: 'success', updateStatus: 'success' });
});

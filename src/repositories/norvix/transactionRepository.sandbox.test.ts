import { MemorySigner } from '@libs/chain-api/memorySigner';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import type { TransactResult } from '@/types/repositories';
import { SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { RepositoriesNorvix } from './repositoriesNorvix';
import { TransactionRepository } from './transactionRepository';

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const auth = { actor: 'alice', permission: 'active' };
const bruno = { actor: 'bruno', permission: 'active' };
const nvx = { quantity: '1.5000 NVX', contract: 'eosio.token' };
let set: RepositoriesNorvix;
let transaction: TransactionRepository;
let assetIds: string[];

beforeAll(async () => {
  await appService.initialize();
  set = await RepositoriesNorvix.initialize();
  ({ transaction } = set);
  const nfts = await set.nft.getNFTTemplateAssets('alice', 'harbourlight', '1');
  assetIds = nfts.slice(0, 2).map((nft) => nft?.asset_id ?? '');
});
beforeEach(async () => {
  await control.reset();
  // The wallet of the test before would notice that its payments are gone.
  set = await RepositoriesNorvix.initialize();
  ({ transaction } = set);
  transaction.initSignatureProvider(new MemorySigner([seeds.alice.privateKey]));
});

interface TransferAction {
  data: { from: string; to: string; quantity?: string; asset_ids?: string[]; memo: string };
  transaction: string;
}

/** Returns the transfers of the account's newest transaction in the order of execution. */
async function lastTransfers(account: string) {
  const history = await control.run<TransferAction[]>('norvix.history', 'norvix', account);
  return history
    .filter(({ transaction }) => transaction === history[0]?.transaction)
    .map(({ data }) => `${data.from} > ${data.to}: ${data.quantity ?? data.asset_ids}`)
    .reverse();
}

const toBruno = { from: 'alice', to: 'bruno', memo: 'Lunch', auth };
const payment = () => transaction.sendToken({ asset: nvx, ...toBruno });
const gift = () => transaction.sendNFTs({ assetIds, ...toBruno });

const reward = expect.stringMatching(/^eosio.vpay > alice: \d+\.\d{4} NVX$/);

test.each<[string, () => Promise<TransactResult>, account: string, transfers: unknown[]]>([
  ['a payment', payment, 'bruno', ['alice > bruno: 1.5000 NVX']],
  ['a gift of two NFTs', gift, 'bruno', [expect.stringMatching(/^alice > bruno: \d+,\d+$/)]],
  // The chain first stakes the 250 NVX that alice is unstaking.
  [
    'a stake',
    () => transaction.stake(auth, '262.5'),
    'alice',
    ['alice > eosio.stake: 12.5000 NVX'],
  ],
  ['a reward', () => transaction.claim(auth), 'alice', [reward]],
  [
    'a reward that is staked at once',
    () => transaction.claimAndRestake(auth, '252.00009'),
    'alice',
    [reward, 'alice > eosio.stake: 2.0000 NVX'],
  ],
  [
    'a refund',
    () => {
      transaction.initSignatureProvider(new MemorySigner([seeds.bruno.privateKey]));
      return transaction.refundUnstaking(bruno);
    },
    'bruno',
    ['eosio.stake > bruno: 250.0000 NVX'],
  ],
])('the chain executes %s', async (_, send, account, expected) => {
  await send();
  expect(await lastTransfers(account)).toEqual(expected);
});

test('votes for the validators in the transaction that changes the stake, sorted as the chain requires', async () => {
  const votes = async () => (await set.account.getAuthInfo('alice'))?.voter_info?.producers;
  await transaction.unstake(auth, '0.5', ['mapleblocks', 'bluepeak']);
  expect(await set.staking.getNvxAccountRefund('alice')).toMatchObject({ quantity: 250.5 });
  expect(await votes()).toEqual(['bluepeak', 'mapleblocks']);
  await transaction.unstake(auth, '0.5', []);
  expect(await votes()).toHaveLength(2);
  await transaction.selectValidators(auth, ['glacierbp']);
  expect(await votes()).toEqual(['glacierbp']);
});

test.each(['bRuno', 'bruno ', 'bruno.', 'bruno!', ''])(
  'refuses the invalid recipient "%s"',
  async (to) => {
    const transfer = { ...toBruno, to };
    const notFound = `Account with name ${to} is not found`;
    await expect(transaction.sendToken({ asset: nvx, ...transfer })).rejects.toThrow(notFound);
    await expect(transaction.sendNFTs({ assetIds, ...transfer })).rejects.toThrow(notFound);
    const posts = (await control.requests()).filter(({ method }) => method === 'POST');
    expect(posts).toEqual([]);
  },
);

test.each(['norvix.wrap', 'eosio.stake'])(
  'nothing is paid to %s, which the history names beside a deposit or a stake',
  async (to) => {
    const payment = transaction.sendToken({ asset: nvx, ...toBruno, to });
    await expect(payment).rejects.toThrow('not a valid');
  },
);

test('throws the message of the chain if it refuses a payment', async () => {
  const asset = { ...nvx, quantity: '999999999.0000 NVX' };
  await expect(transaction.sendToken({ asset, ...toBruno })).rejects.toThrow('overdrawn balance');
});

const usdc = {
  coin: 'USDC',
  xtokenContract: 'xtokens',
  xtokenPrecision: 6,
  xtokenSymbol: 'XUSDC',
};
const address = `0x${'b0'.repeat(20)}`;

test('signs a withdrawal, which the bridge then broadcasts', async () => {
  const fee = await transaction.getWithdrawalFee('USDC', 'erc20');
  if (!fee) throw new Error('There is no fee');
  const balance = () => control.run('norvix.balance', 'norvix', 'alice', 'XUSDC');
  const before = await balance();
  const { signatures, transactionHeader } = await transaction.withdraw({
    coin: usdc,
    wallet: { network: 'erc20' },
    address,
    auth,
    amount: '100.1234569',
    fee: fee.estimatedFee,
  });
  if (!signatures || !transactionHeader) throw new Error('The withdrawal was not signed');
  expect(await balance()).toBe(before);

  const signed = TransactionRepository.buildSuccessTransactData(
    { signatures, transactionHeader },
    { ...auth, name: 'Alice' },
  );
  await transaction.withdrawTavro({ ...signed, quoteId: fee.quoteId });
  expect(await control.run('bridge.withdrawals', 'norvix')).toMatchObject([
    { account: 'alice', coin: 'USDC', network: 'erc20', amount: '100.123456', address },
  ]);
  await expect(transaction.withdrawTavro({ ...signed, quoteId: 'x' })).rejects.toThrow();
});

test('refuses colons in a withdrawal, and writes small fees as decimals', async () => {
  const withdrawal = {
    coin: usdc,
    wallet: { network: 'xlm' },
    auth,
    amount: '1.23456789',
    fee: '1e-7',
  };
  for (const fieldWithColon of [
    { address: 'stellar:GABC' },
    { address: 'GABC?memo=7:5' },
    { address: 'GABC', wallet: { network: 'xlm:GTHIEF:0' } },
    { address: 'GABC', coin: { ...usdc, coin: 'USDC:xlm:GTHIEF:0' } },
  ]) {
    await expect(transaction.withdraw({ ...withdrawal, ...fieldWithColon })).rejects.toThrow(
      'colon',
    );
  }
  const result = await transaction.withdraw({ ...withdrawal, address: 'GABC?memo=7' });
  expect(result.transactionHeader?.actions).toMatchObject([
    { data: { quantity: '1.234567 XUSDC', memo: 'USDC:xlm:GABC?memo=7:0.0000001' } },
  ]);
});

test('adds only the missing fields to the transaction of a proof', () => {
  const header = { delay_sec: 3, expiration: '2030-01-01T00:00:00' };
  const proof = { signatures: ['SIG_K1_x'], transactionHeader: header };
  expect(TransactionRepository.buildSuccessTransactData(proof, auth)).toEqual({
    signatures: ['SIG_K1_x'],
    transaction: {
      ...header,
      max_net_usage_words: 0,
      max_cpu_usage_ms: 0,
      context_free_actions: [],
      transaction_extensions: [],
    },
    signer: auth,
  });
});

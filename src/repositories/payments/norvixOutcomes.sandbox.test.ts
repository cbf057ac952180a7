import { MemorySigner } from '@libs/chain-api/memorySigner';
import { beforeEach, describe, test } from 'vitest';
import { appService } from '@/services/appService';
import { settings } from '@/settings/settings';
import { EBlockchains } from '@/types/chains';
import { type Fault, SandboxControl } from '../../../sandbox/control';
import { seeds } from '../../../sandbox/seeds';
import { initRepositories } from '../initRepositories';
import { ownAction } from '../norvix/ownAction';
import { expectTrueOutcomes } from './outcomeForTests';

// Each way in which a Norvix account pays is tested during the ordinary faults of an honest network.

const control = new SandboxControl(new URL(settings.explorerApi).origin);
const auth = { actor: 'alice', permission: 'active' };
const HOUR = 3_600_000;
const DAY = 24 * HOUR;
let startedTests = 0;

async function start() {
  await appService.initialize();
  const repositories = await initRepositories();
  if (repositories.family !== EBlockchains.NORVIX)
    throw new Error('These are not the Norvix repositories');
  const { transaction } = repositories;
  transaction.initSignatureProvider(new MemorySigner([seeds.alice.privateKey]));
  return transaction;
}

type Transactions = Awaited<ReturnType<typeof start>>;

const nvx = { quantity: '1.0000 NVX', contract: 'eosio.token' };

async function withdraw(transaction: Transactions) {
  const coin = {
    coin: 'USDC',
    xtokenSymbol: 'XUSDC',
    xtokenContract: 'xtokens',
    xtokenPrecision: 6,
  };
  const order = {
    auth,
    coin,
    address: 'GABC',
    amount: '3',
    fee: '0.1',
    wallet: { network: 'xlm' },
  };
  const quote = await transaction.getWithdrawalFee('USDC', 'xlm');
  return transaction.sendWithdrawal(order, quote?.quoteId ?? '');
}

async function sendRequested(transaction: Transactions) {
  const data = { from: 'alice', to: 'carol', quantity: '2.0000 NVX', memo: 'Order 7' };
  const actions = [ownAction(auth, 'eosio.token', 'transfer', data)];
  return transaction.sendRequested(actions, async () => {
    const signed = await transaction.transact({ actions }, auth, { broadcast: false });
    const { signatures = [], serializedTransaction = new Uint8Array() } = signed;
    return { signatures, serializedTransaction };
  });
}

const sendToken = (transaction: Transactions) =>
  transaction.sendToken({ asset: nvx, from: 'alice', to: 'carol', memo: '', auth });

const sendNft = (transaction: Transactions) =>
  transaction.sendNFTs({
    assetIds: ['1099511627776'],
    from: 'alice',
    to: 'carol',
    memo: '',
    auth,
  });

type Press = (transaction: Transactions) => Promise<unknown>;

const kinds: [kind: string, contract: string, action: string, press: Press][] = [
  ['token', 'eosio.token', 'transfer', sendToken],
  ['withdrawal', 'xtokens', 'transfer', withdraw],
  ['stake', 'eosio', 'stakenvx', (transaction) => transaction.stake(auth, '5', ['deltanode'])],
  ['unstake', 'eosio', 'unstakenvx', (transaction) => transaction.unstake(auth, '5')],
  ['refund', 'eosio', 'refundnvx', (transaction) => transaction.refundUnstaking(auth)],
  ['claim', 'eosio', 'voterclaim', (transaction) => transaction.claim(auth)],
  ['restake', 'eosio', 'voterclaim', (transaction) => transaction.claimAndRestake(auth, '0.0001')],
  [
    'vote',
    'eosio',
    'voteproducer',
    (transaction) => transaction.selectValidators(auth, ['deltanode']),
  ],
  ['NFT', 'atomicassets', 'transfer', sendNft],
  ['request of a site', 'eosio.token', 'transfer', sendRequested],
];

/** Sets a fault for broadcasts through the nodes, and through the bridge, which broadcasts withdrawals. */
async function failBroadcasts(fault: Fault) {
  await control.fault('norvix/node*', { path: '/v1/chain/push_transaction', ...fault });
  await control.fault('explorer-api/norvix-wrap-public2', { path: '/withdraw', ...fault });
}

const lag = async (nodes: number[], blocks = 6) => {
  for (const node of nodes) await control.run('norvix.lag', 'norvix', node, blocks);
};
/** Makes the chain lose the next transactions. A payment is sent to each node. */
const drop = (count = settings.norvix.norvix.nodes.length) =>
  control.run('norvix.drop', 'norvix', count);

const faults: [string, begin: () => Promise<unknown>, { isDropped?: boolean }?][] = [
  ['a request that is delivered twice', () => failBroadcasts({ twice: true })],
  ['a lost response', () => failBroadcasts({ truncate: true })],
  ['busy services', () => failBroadcasts({ busy: true })],
  ['a first node that lags', () => lag([1])],
  [
    'a second delivery while all nodes but one lag',
    () => Promise.all([failBroadcasts({ twice: true }), lag([1, 2, 3, 4])]),
  ],
  [
    'a lost response while all nodes but one lag',
    () => Promise.all([failBroadcasts({ truncate: true }), lag([1, 2, 3, 4])]),
  ],
  ['a transaction that is dropped', () => drop(), { isDropped: true }],
  [
    'a dropped transaction and a lost response',
    () => Promise.all([failBroadcasts({ truncate: true }), drop()]),
  ],
];

beforeEach(() => control.reset());

describe.each(faults)('%s', (_, begin, options) => {
  test.each(kinds)(
    'does not cause a false message about a %s',
    async (_kind, contract, name, press) => {
      const transaction = await start();
      // This gives alice a refund, which she can collect a day later.
      const unstaked = { from: 'alice', receiver: 'alice', unstake_nvx_quantity: '1.0000 NVX' };
      await control.run('norvix.execute', 'norvix', 'eosio', 'unstakenvx', unstaked, 'alice');
      // `reset` sets the clock back before each test, but the wallet may still remember an unconfirmed payment
      // of a failed test. So each test begins an hour later than the one before, when that has expired.
      await control.advance(2 * DAY + startedTests++ * HOUR);
      const count = async () =>
        (
          await control.run<
            { contract: string; name: string; authorization: { actor: string }[] }[]
          >('norvix.history', 'norvix', contract)
        ).filter(
          (action) =>
            action.contract === contract &&
            action.name === name &&
            action.authorization.some(({ actor }) => actor === 'alice'),
        ).length;
      const before = await count();
      await begin();
      const payment = {
        press: () => press(transaction),
        countExecuted: async () => (await count()) - before,
      };
      const endFault = async () => {
        await control.fault('*', null);
        await lag([1, 2, 3, 4], 0);
        await drop(0);
        await control.advance(5000);
      };
      await expectTrueOutcomes(payment, endFault, options);
    },
  );
});

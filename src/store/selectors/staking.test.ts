import { BN } from '@libs/tavro-client/bn';
import { expect, test, vi } from 'vitest';
import { time } from '@/lib/time';
import type { TavroStakingData } from '@/types/history';
import type { PChainValidator } from '@/types/staking';
import { setActiveAssetActionCreator } from '../activeAsset/actions';
import {
  setDelegatorActionCreator,
  setMinStakeAmountsActionCreator,
  setStakeQuantityActionCreator,
  setStakeQuantityInitLoadStatusActionCreator,
  setTavroValidatorsActionCreator,
  setUnstakeInfoActionCreator,
  setUnstakeInfoInitLoadStatusActionCreator,
  setUnstakeInfoUpdateStatusActionCreator,
  setValidatorsMetadataActionCreator,
} from '../staking/actions';
import { setAccountAssetsActionCreator, setAllTokensActionCreator } from '../tokens/actions';
import {
  setAssetsTransfersActionCreator,
  setTransfersUpdateStatusActionCreator,
} from '../transfers/actions';
import { TAVRO_DELEGATOR_TX_TYPES } from '../transfers/stakingTypes';
import {
  isActiveAssetDataInitStatusPendingSelector,
  isActiveAssetDataUpdateStatusPendingSelector,
} from './activeAssetHistory';
import {
  activeAssetTotalBalanceInCurrentCurrencySelector,
  activeAssetTotalBalanceSelector,
  stakeQuantityInCurrentCurrencySelector,
  stakeQuantityInNVXSelector,
  unstakeQuantityInCurrentCurrencySelector,
  unstakeQuantityInNVXSelector,
  unstakeTimeLeftSelector,
} from './activeAssetTexts';
import {
  stakeQuantityLoadStatusesSelector,
  stakeQuantitySelector,
  tavroComposedValidatorsSelector,
  unstakeInfoLoadStatusesSelector,
  unstakeQuantitySelector,
} from './staking';
import { delegatorRewardExtendedSelector, tavroValidationsSelector } from './stakingRewards';
import { selectNetwork, stateAfter } from './testState';

const NVX = { symbol: 'NVX', contract: 'eosio.token' };
const P_CHAIN = { symbol: 'TAVRO', chain: 'P' };
const listed = ({ symbol, contract }: { symbol: string; contract?: string }, usd: number) =>
  setAllTokensActionCreator([
    {
      symbol,
      account: contract,
      metadata: {},
      supply: { precision: 4 },
      price: { usd, change_24hr: 0, marketcap_usd: 0, volume_usd_24h: 0 },
    },
  ]);

test('the details of NVX show the stake, the refund with its time, and the total with both', () => {
  selectNetwork('norvix');
  const unknown = stateAfter([setActiveAssetActionCreator(NVX), listed(NVX, 0.5)]);
  expect([stakeQuantitySelector(unknown), unstakeQuantitySelector(unknown)]).toEqual([
    undefined,
    undefined,
  ]);
  expect(stakeQuantityInNVXSelector(unknown)).toBe('0 NVX');
  expect(unstakeTimeLeftSelector(unknown)).toBeUndefined();

  const withoutStake = stateAfter(
    [
      setStakeQuantityInitLoadStatusActionCreator('success'),
      setUnstakeInfoInitLoadStatusActionCreator('success'),
    ],
    unknown,
  );
  expect([stakeQuantitySelector(withoutStake), unstakeQuantitySelector(withoutStake)]).toEqual([
    '0',
    '0',
  ]);
  const failed = stateAfter([setUnstakeInfoUpdateStatusActionCreator('error')], withoutStake);
  expect([
    stakeQuantityLoadStatusesSelector(failed),
    unstakeInfoLoadStatusesSelector(failed),
  ]).toEqual([
    { initStakeQuantityLoadStatus: 'success' },
    { initUnstakeInfoLoadStatus: 'success', unstakeInfoUpdateStatus: 'error' },
  ]);

  const refund = { quantity: '125', decimals: 1, owner: 'alice' };
  const state = stateAfter(
    [
      setAccountAssetsActionCreator([{ ...NVX, amount: '75000', decimals: 4 }]),
      setStakeQuantityActionCreator({ quantity: '100', decimals: 0 }),
      setUnstakeInfoActionCreator({
        ...refund,
        request_time: '',
        requestTime: '2026-01-01T00:00:00',
      }),
    ],
    withoutStake,
  );
  expect([
    stakeQuantityInNVXSelector(state),
    stakeQuantityInCurrentCurrencySelector(state),
    unstakeQuantityInNVXSelector(state),
    unstakeQuantityInCurrentCurrencySelector(state),
    activeAssetTotalBalanceSelector(state),
    activeAssetTotalBalanceInCurrentCurrencySelector(state),
  ]).toEqual(['100 NVX', '$50.00', '12.5 NVX', '$6.25', '120 NVX', '$60.00']); // 7.5 + 100 + 12.5
  const collectable = time(unstakeTimeLeftSelector(state) ?? '').valueOf();
  expect(collectable).toBe(Date.UTC(2026, 0, 2));
});

test.each([
  { claimamount: '123457', isqualified: 1, reward: '123457', value: '$6.17' }, // 12.3457 × 0.5
  { claimamount: 123457, isqualified: false, reward: '0', value: '$0.00' },
  { claimamount: 0, isqualified: true, reward: '0', value: '$0.00' },
])('a voter with $claimamount, qualified: $isqualified, can claim $reward', (row) => {
  selectNetwork('norvix');
  const { claimamount, isqualified } = row;
  const state = stateAfter([
    setActiveAssetActionCreator(NVX),
    listed(NVX, 0.5),
    setDelegatorActionCreator({
      owner: 'alice',
      claimamount,
      isqualified,
      lastclaim: '1767225600',
    }),
  ]);
  expect(delegatorRewardExtendedSelector(state)).toEqual({
    rewardAmountBN: new BN(row.reward),
    rewardInCurrency: row.value,
    lastclaim: 1767225600,
    isqualified,
  });
});

const delegation: TavroStakingData = {
  nodeId: 'NodeID-a',
  stakeAmt: '2000000000000',
  potentialReward: '1500000000',
  validatorStart: 1,
  validatorEnd: 2,
  isDelegatorReward: false,
  isRewarded: false,
  validatorRewardAmount: '0',
  delegatorRewardAmount: '0',
  receivedDelegatorReward: false,
  receivedValidatorReward: false,
};

test('Tavro delegations are read from the history of the P-Chain, and their rewards are summed', () => {
  selectNetwork('tavro');
  const [type = ''] = TAVRO_DELEGATOR_TX_TYPES;
  const transfer = { type, transactionId: '', blockchainSpecificData: delegation };
  const transfers = [
    transfer,
    { ...transfer, blockchainSpecificData: { ...delegation, potentialReward: '0' } },
    { ...transfer, blockchainSpecificData: { ...delegation, validatorEnd: undefined } },
    { ...transfer, type: 'AddValidatorTx' },
    { ...transfer, blockchainSpecificData: { ...delegation, potentialReward: '500000000' } },
    { type, transactionId: '', balances: {} },
  ];
  const state = stateAfter([
    listed(P_CHAIN, 2.5),
    setAssetsTransfersActionCreator({ ...P_CHAIN, transfers }),
    setActiveAssetActionCreator(P_CHAIN),
  ]);
  expect(tavroValidationsSelector(state).map((each) => each.potentialReward)).toEqual([
    '1500000000',
    '0',
    '500000000',
  ]);
  expect(tavroValidationsSelector(state)[0]).toEqual({
    nodeId: 'NodeID-a',
    stakeAmount: '2000000000000',
    potentialReward: '1500000000',
    startTime: 1,
    endTime: 2,
  });
  expect(delegatorRewardExtendedSelector(state)).toMatchObject({
    rewardAmountBN: new BN('2000000000'), // 1.5 + 0 + 0.5 TAVRO
    rewardInCurrency: '$5.00',
  });
  const other = stateAfter([setActiveAssetActionCreator({ ...P_CHAIN, chain: 'X' })], state);
  expect(tavroValidationsSelector(other)).toEqual([]);
  expect(delegatorRewardExtendedSelector(other).rewardAmountBN.isZero()).toBe(true);
});

const TAVRO = 1_000_000_000;
const DAY = 86_400;
const now = Date.UTC(2026, 0, 1);

test.each<[string, number, Partial<Record<keyof PChainValidator, number>>]>([
  ['a limit of five times its own stake', 100, { stakeAmount: 100, delegatorWeight: 300 }],
  ['a limit of 3,000,000', 500_000, { stakeAmount: 2_000_000, delegatorWeight: 500_000 }],
  ['just enough room for a delegation', 25, { stakeAmount: 100, delegatorWeight: 375 }],
  ['too little room for a delegation', 0, { stakeAmount: 100, delegatorWeight: 375.000000001 }],
  ['an uptime of 80 percent', 400, { uptime: 80 }],
  ['an uptime below 80 percent', 0, { uptime: 79.99 }],
  ['14 days and 2 hours left', 400, { endTime: 14 * DAY + 7200 }],
  ['14 days and half an hour left', 0, { endTime: 14 * DAY + 1800 }],
])('a validator with %s accepts delegations of up to %s', (_name, room, figures) => {
  selectNetwork('tavro');
  vi.useFakeTimers({ now });
  const { stakeAmount = 100, delegatorWeight = 0, uptime = 99.5, endTime = 90 * DAY } = figures;
  const validator = {
    nodeID: 'NodeID-a',
    delegationFee: '2.0000',
    delegatorCount: '7',
    uptime: `${uptime}`,
    endTime: String(now / 1000 + endTime),
    stakeAmount: String(stakeAmount * TAVRO),
    delegatorWeight: String(Math.round(delegatorWeight * TAVRO)),
  };
  const state = stateAfter([
    setTavroValidatorsActionCreator([validator, { ...validator, nodeID: 'NodeID-b' }]),
    setMinStakeAmountsActionCreator({
      minValidatorStake: '0',
      minDelegatorStake: String(25 * TAVRO),
    }),
    setValidatorsMetadataActionCreator({ validators: [{ id: 'NodeID-a', name: 'Anna' }] }),
  ]);
  const open = tavroComposedValidatorsSelector(state);
  vi.useRealTimers();
  const expected = {
    nodeID: 'NodeID-a',
    name: 'Anna',
    numDelegators: 7,
    fee: 2,
    uptime,
    endTime: now + endTime * 1000,
    validatorStake: validator.stakeAmount,
    remainingStake: String(room * TAVRO),
  };
  expect(open).toEqual(
    room ? [expected, { ...expected, nodeID: 'NodeID-b', name: undefined }] : [],
  );
});

test('the list of validators is undefined while it is empty', () => {
  selectNetwork('tavro');
  const minStake = { minValidatorStake: '1', minDelegatorStake: '1' };
  const state = stateAfter([
    setTavroValidatorsActionCreator([]),
    setMinStakeAmountsActionCreator(minStake),
  ]);
  expect(tavroComposedValidatorsSelector(state)).toBeUndefined();
});

test('only the details of the coin that can be staked wait for the staking data', () => {
  selectNetwork('norvix');
  const QVB = { symbol: 'QVB', contract: 'qvb.token' };
  const pending = (...actions: Parameters<typeof stateAfter>[0]) =>
    [NVX, QVB].map((asset) => {
      const state = stateAfter([setActiveAssetActionCreator(asset), ...actions]);
      return [
        isActiveAssetDataInitStatusPendingSelector(state),
        isActiveAssetDataUpdateStatusPendingSelector(state),
      ];
    });
  expect(pending(setStakeQuantityInitLoadStatusActionCreator('pending'))).toEqual([
    [true, false],
    [false, false],
  ]);
  expect(pending(setUnstakeInfoUpdateStatusActionCreator('pending'))).toEqual([
    [false, true],
    [false, false],
  ]);
  expect(pending(setTransfersUpdateStatusActionCreator({ ...QVB, status: 'pending' }))).toEqual([
    [false, false],
    [false, true],
  ]);
});

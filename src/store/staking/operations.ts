import { numberToBN } from '@libs/tavro-client/kit/amounts';
import Big from 'big.js';
import { getNumberOfDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { split } from '@/lib/numbers/split';
import type { Amount } from '@/lib/numbers/values';
import { shuffleArray } from '@/lib/shuffleArray';
import { responseIsError } from '@/repositories/webServices/serviceError';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { EBlockchains, TAVRO_TOKEN_PRECISION } from '@/types/chains';
import type { RepositorySet } from '@/types/repositories';
import type { Producer, StakeRow } from '@/types/staking';
import type { Action } from '../createAction';
import { createSameAccountCheck, createSameNetworkCheck } from '../createSameAccountCheck';
import { runLoad } from '../runLoad';
import type { StoreOperation } from '../state';
import {
  resetUnstakeInfoActionCreator,
  setAPRActionCreator,
  setDelegatorActionCreator,
  setMinStakeAmountsActionCreator,
  setStakeQuantityActionCreator,
  setStakeQuantityInitLoadStatusActionCreator,
  setStakeQuantityUpdateStatusActionCreator,
  setTavroCurrentSupplyActionCreator,
  setTavroValidatorsActionCreator,
  setUnstakeInfoActionCreator,
  setUnstakeInfoInitLoadStatusActionCreator,
  setUnstakeInfoUpdateStatusActionCreator,
  setValidatorsMetadataActionCreator,
} from './actions';
import type { StakeQuantity } from './state';

/** Loads data into the store. It never rejects: if the data cannot be read, the old ones stay. */
type Load = StoreOperation<Promise<void>>;

/** Loads all staking data that the wallet shows. EVM networks have no staking. */
export const getStakingInfo =
  (isUpdate = false): Load =>
  async (dispatch, _getState, { repositories }) => {
    if (repositories.family === EBlockchains.NORVIX) await dispatch(getNorvixStakingInfo(isUpdate));
    if (repositories.family === EBlockchains.TAVRO) await dispatch(getTavroStakingInfo(isUpdate));
  };

export const getNorvixStakingInfo =
  (isUpdate = false): Load =>
  async (dispatch) => {
    const loads: StoreOperation<Promise<unknown>>[] = [
      getStakeQuantity(isUpdate),
      getUnstakeInfo(isUpdate),
      getDelegator(),
      getApr(),
    ];
    await Promise.all(loads.map((load) => dispatch(load)));
  };

export const getTavroStakingInfo =
  (isUpdate = false): Load =>
  async (dispatch) => {
    const loads: StoreOperation<Promise<unknown>>[] = [
      getStakeQuantity(isUpdate),
      getTavroValidators(),
      getMinStakeAmounts(),
    ];
    await Promise.all(loads.map((load) => dispatch(load)));
  };

/** Loads the account's stake, and returns whether that succeeded. */
export const getStakeQuantity =
  (isUpdate = false): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) => {
    const auth = currentAuthSelector(getState());
    if (!auth) return false;
    const setStatus = isUpdate
      ? setStakeQuantityUpdateStatusActionCreator
      : setStakeQuantityInitLoadStatusActionCreator;
    return runLoad({
      isCurrent: createSameAccountCheck(getState),
      setStatus: (status) => dispatch(setStatus(status)),
      read: () => readStake(repositories, auth.actor),
      store: (stake) => dispatch(setStakeQuantityActionCreator(stake)),
      failure: 'Error fetching stake Quantity',
    });
  };

/** Loads the stake and the pending refund again, and returns whether both succeeded. */
export const reloadStake = (): StoreOperation<Promise<boolean>> => async (dispatch) => {
  const isUpdate = true;
  const loads = [getStakeQuantity(isUpdate), getUnstakeInfo(isUpdate)];
  const areRead = await Promise.all(loads.map((load) => dispatch(load)));
  return areRead.every(Boolean);
};

async function readStake(repositories: RepositorySet, actor = ''): Promise<StakeQuantity> {
  const noStake = { quantity: '0', decimals: TAVRO_TOKEN_PRECISION };
  if (repositories.family === EBlockchains.TAVRO) {
    return { ...noStake, quantity: await repositories.staking.getStakedBalance() };
  }
  if (repositories.family !== EBlockchains.NORVIX) return noStake;
  const rows = await repositories.staking.getNvxAccountStakes(actor);
  if (responseIsError(rows)) throw new Error(rows.error);
  return rows.length > 0 ? toQuantity(prepareStakeQuantity(rows)) : noStake;
}

/** Returns the exact sum of the stakes. */
export const prepareStakeQuantity = (rows: readonly StakeRow[]): Big =>
  rows.reduce((sum, { quantity }) => sum.plus(split(quantity).amount), new Big(0));

function toQuantity(amount: Amount): StakeQuantity {
  const decimals = getNumberOfDecimalPlaces(amount);
  return { quantity: numberToBN(amount, decimals).toString(), decimals };
}

// Norvix

/** Loads the pending refund of unstaked tokens, and returns whether that succeeded. */
export const getUnstakeInfo =
  (isUpdate = false): StoreOperation<Promise<boolean>> =>
  async (dispatch, getState, { repositories }) => {
    const actor = currentAuthSelector(getState())?.actor;
    if (!actor || repositories.family !== EBlockchains.NORVIX) return false;
    const setStatus = isUpdate
      ? setUnstakeInfoUpdateStatusActionCreator
      : setUnstakeInfoInitLoadStatusActionCreator;
    return runLoad({
      isCurrent: createSameAccountCheck(getState),
      setStatus: (status) => dispatch(setStatus(status)),
      read: async () => {
        const refund = await repositories.staking.getNvxAccountRefund(actor);
        if (responseIsError(refund)) throw new Error(refund.error);
        return refund && { ...refund, ...toQuantity(refund.quantity) };
      },
      store: (refund) =>
        dispatch(
          refund
            ? setUnstakeInfoActionCreator({ ...refund, requestTime: refund.request_time })
            : resetUnstakeInfoActionCreator(),
        ),
      failure: 'Error fetching unstake info',
    });
  };

/** Returns the producers that accept votes. Their order is random, so that none has an advantage. */
export const getNorvixValidators =
  (): StoreOperation<Promise<Producer[]>> =>
  async (_dispatch, _getState, { repositories }) =>
    repositories.family === EBlockchains.NORVIX
      ? shuffleArray(await repositories.staking.getValidators())
      : [];

/** Loads the votes of the account and its rewards for them. */
export const getDelegator =
  (): Load =>
  async (dispatch, getState, { repositories }) => {
    const actor = currentAuthSelector(getState())?.actor;
    if (!actor || repositories.family !== EBlockchains.NORVIX) return;
    await runLoad({
      isCurrent: createSameAccountCheck(getState),
      read: async () => {
        const voter = await repositories.staking.getDelegator(actor);
        if (responseIsError(voter)) throw new Error(voter.error);
        return voter;
      },
      store: (voter) => dispatch(setDelegatorActionCreator(voter)),
      failure: 'Error fetching Delegator',
    });
  };

/** Loads the yearly rate of return in percent, with two decimals. */
export const getApr =
  (): Load =>
  async (dispatch, _getState, { repositories }) => {
    if (repositories.family !== EBlockchains.NORVIX) return;
    await runLoad({
      isCurrent: createSameNetworkCheck(),
      read: () => repositories.staking.getAPR(),
      // 0 means that the rate could not be read.
      store: (apr) => apr && dispatch(setAPRActionCreator(Number(apr.toFixed(2)))),
      failure: 'Error fetching APR',
    });
  };

// The P-Chain of the Tavro networks

type PChain = Extract<RepositorySet, { family: 'TAVRO' }>['staking'];

/** Creates an operation that loads data from the P-Chain. The data must not depend on the account. */
const loadFromPChain =
  <Data>(what: string, read: (chain: PChain) => Promise<Data>, toAction: (data: Data) => Action) =>
  (): Load =>
  async (dispatch, _getState, { repositories }) => {
    if (repositories.family !== EBlockchains.TAVRO) return;
    await runLoad({
      isCurrent: createSameNetworkCheck(),
      read: () => read(repositories.staking),
      store: (data) => dispatch(toAction(data)),
      failure: `Error fetching ${what} of the P-Chain`,
    });
  };

export const getTavroValidators = loadFromPChain(
  'validators',
  (chain) => chain.getCurrentValidators(),
  setTavroValidatorsActionCreator,
);

export const getMinStakeAmounts = loadFromPChain(
  'minimum stakes',
  (chain) => chain.getMinStake(),
  setMinStakeAmountsActionCreator,
);

export const getTavroCurrentSupply = loadFromPChain(
  'the supply',
  (chain) => chain.getCurrentSupply(),
  setTavroCurrentSupplyActionCreator,
);

/** Loads the validators' names, which exist only on the main network. */
export const fetchValidatorsMetadata =
  (): Load =>
  async (dispatch, _getState, { repositories }) => {
    const { family } = repositories;
    if (family !== EBlockchains.TAVRO || !appService.constants.isMainnet) return;
    await runLoad({
      isCurrent: createSameNetworkCheck(),
      read: () => repositories.staking.getValidatorsMetadata(),
      // An empty list means that the names could not be read.
      store: (names) =>
        names.validators.length > 0 && dispatch(setValidatorsMetadataActionCreator(names)),
      failure: 'Error fetching names of validators',
    });
  };

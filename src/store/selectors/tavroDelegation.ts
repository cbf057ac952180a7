import { BN } from '@libs/tavro-client/bn';
import { AVAXSTAKECAP } from '@libs/tavro-client/units';
import { ZERO_BN } from '@/lib/numbers/values';
import { ONE_HOUR, ONE_SECOND, ONE_WEEK_MS } from '@/lib/time';
import type { TavroTransfer } from '@/types/history';
import type { PChainValidator, ValidatorsMetadata } from '@/types/staking';
import { TAVRO_DELEGATOR_TX_TYPES } from '../transfers/stakingTypes';
import type { AssetTransfers } from '../transfers/state';

// Amounts on the P-Chain are integer strings with 9 decimals.

/** A validator that accepts delegations. */
export interface ComposedValidator {
  nodeID: string;
  name?: string;
  /** The validator's own stake. */
  validatorStake: string;
  /** The amount that can still be delegated to it. */
  remainingStake: string;
  numDelegators: number;
  /** The end of the validation, in milliseconds since the epoch. */
  endTime: number;
  /** The delegation fee in percent, like `uptime`. */
  fee: number;
  uptime: number;
}

/** A delegation of the account. Its times are in Unix seconds. */
export interface TavroValidation {
  nodeId: string;
  stakeAmount: string;
  startTime: number;
  endTime: number;
  potentialReward: string;
}

/** The shortest delegation takes two weeks, and the user needs up to an hour to send it. */
const MIN_NODE_EXPIRATION_TIME = 2 * ONE_WEEK_MS + ONE_HOUR;
/** The total stake of a validator is limited to this many times its own stake, and to AVAXSTAKECAP. */
const DELEGATION_FACTOR = new BN(5);
const MIN_UPTIME_PERCENT = 80;

export const isNodeExpireSoon = (endTime: number): boolean =>
  endTime - Date.now() <= MIN_NODE_EXPIRATION_TIME;

/** Returns undefined until both the validators and the smallest allowed delegation are known. */
export function getTavroComposedValidatorsSelector(
  validators: readonly PChainValidator[] | undefined,
  minDelegatorStake: string | undefined,
  metadata: ValidatorsMetadata | undefined,
): ComposedValidator[] | undefined {
  if (!validators?.length || !minDelegatorStake) return undefined;
  const smallest = new BN(minDelegatorStake);
  const names = new Map(metadata?.validators.map(({ id, name }) => [id, name]));
  return validators.flatMap((validator) => {
    const { nodeID, stakeAmount, delegatorWeight = '0', delegatorCount = '0' } = validator;
    const stake = new BN(stakeAmount);
    const room = BN.min(AVAXSTAKECAP, stake.mul(DELEGATION_FACTOR))
      .sub(stake)
      .sub(new BN(delegatorWeight));
    const endTime = Number(validator.endTime) * ONE_SECOND;
    const uptime = Number(validator.uptime);
    if (isNodeExpireSoon(endTime) || room.lt(smallest) || uptime < MIN_UPTIME_PERCENT) return [];
    return {
      nodeID,
      name: names.get(nodeID),
      validatorStake: stakeAmount,
      remainingStake: room.toString(),
      numDelegators: Number(delegatorCount),
      endTime,
      fee: Number(validator.delegationFee),
      uptime,
    };
  });
}

function toValidation(transfer: TavroTransfer): TavroValidation[] {
  if (!TAVRO_DELEGATOR_TX_TYPES.includes(transfer.type)) return [];
  const data = 'blockchainSpecificData' in transfer && transfer.blockchainSpecificData;
  if (!data || !('nodeId' in data)) return [];
  const { nodeId, stakeAmt, validatorStart, validatorEnd, potentialReward } = data;
  if (!nodeId || !stakeAmt || !validatorStart || !validatorEnd || !potentialReward) return [];
  return [
    {
      nodeId,
      potentialReward,
      stakeAmount: stakeAmt,
      startTime: validatorStart,
      endTime: validatorEnd,
    },
  ];
}

/** Finds the account's delegations in the history of its P-Chain token. */
export const extractValidationsFromTransfers = ({ list = [] }: AssetTransfers = {}) =>
  list.flatMap((transfer) => ('type' in transfer ? toValidation(transfer) : []));

export const getTavroTotalRewards = (validations: readonly TavroValidation[] = []): BN =>
  validations.reduce((sum, { potentialReward }) => sum.add(new BN(potentialReward)), ZERO_BN);

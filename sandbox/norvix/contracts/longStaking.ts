import { Contract } from '../contract';
import { nameToKey } from '../names';
import { Struct } from '../schema';
import { table } from '../table';

const plans = table(
  'plans',
  new Struct('plan', { index: 'uint64', plan_days: 'uint64', multiplier: 'uint64' }),
  ({ index }) => BigInt(index),
);

const stakes = table(
  'stakes',
  new Struct('stake', { index: 'uint64', plan_index: 'uint64', account: 'name', staked: 'asset' }),
  ({ index }) => BigInt(index),
  { indexes: [({ account }) => nameToKey(account)] },
);

/**
 * Stakes for a fixed time. The wallet cannot create them, so tests add rows with
 * `control.run('eosio.put', …)`.
 */
export const longStakingContract = new Contract({}, [plans, stakes]);

import { createHash } from 'node:crypto';
import { sumOf, type Transaction, type TxKind } from '@libs/tavro-client/kit/formats';
import { COIN, check, DAY_S, type Parameters } from './parameters';

export type DelegationTx = Extract<Transaction, { kind: typeof TxKind.DELEGATION }>;

export interface Validator {
  /** The node's id of 20 bytes, which is also the address that receives its fees. */
  nodeID: string;
  name?: string;
  stake: bigint;
  end: number;
  /** In percent, like `uptime`. */
  fee: number;
  uptime: number;
}

export interface Delegation {
  tx: DelegationTx;
  validator: Validator;
  /** The total reward at the end, of which the validator gets `validatorFee`. */
  reward: bigint;
  validatorFee: bigint;
}

const YEAR_S = BigInt(365 * DAY_S);
const MAX_SUPPLY = 720_000_000n * COIN;
/** A validator and its delegators can stake this much together. */
const MAX_TOTAL_STAKE = 3_000_000n * COIN;
/** The total can also be at most this many times the validator's own stake. */
const MAX_STAKE_FACTOR = 5n;

/** Returns an address of 20 bytes for a name. Nobody knows its key. */
export const addressFromName = (name: string): string =>
  createHash('sha256').update(name).digest('hex').slice(0, 40);

/** The validators of a P-Chain, and the delegations that have not ended yet. */
export class Staking {
  readonly validators = new Map<string, Validator>();
  readonly running = new Set<Delegation>();
  supply = 400_000_000n * COIN;

  constructor(private readonly parameters: Parameters) {}

  add(validator: Validator): void {
    this.validators.set(validator.nodeID, validator);
  }

  delegationsTo(validator: Validator): Delegation[] {
    return [...this.running].filter((delegation) => delegation.validator === validator);
  }

  /** Returns the total of the delegations to a validator. */
  weightOf(validator: Validator): bigint {
    return sumOf(this.delegationsTo(validator).map(({ tx }) => ({ amount: tx.weight })));
  }

  /** Checks a transaction, and returns the delegation that it would start. */
  review(tx: DelegationTx, now: number): Delegation {
    const { minDelegatorStake, minDuration } = this.parameters;
    const validator = this.validators.get(tx.nodeID);
    const duration = tx.end - tx.start;
    check(validator && validator.end > now, 'This node is not a validator.');
    check(tx.weight >= minDelegatorStake, 'The stake is below the minimum.');
    check(tx.start > now, 'The start of the delegation has passed.');
    check(duration >= minDuration, 'The delegation is too short.');
    check(duration <= YEAR_S, 'The delegation is too long.');
    check(tx.end <= validator.end, 'The delegation would end after its validator.');
    const total = validator.stake + this.weightOf(validator) + tx.weight;
    const hasRoom = total <= validator.stake * MAX_STAKE_FACTOR && total <= MAX_TOTAL_STAKE;
    check(hasRoom, 'The validator has no room for this stake.');

    // The yearly rate grows with the duration, from 10 % to 12 % for a whole year. It applies to the
    // stake's share of the coins that are not minted yet.
    const unminted = MAX_SUPPLY - this.supply;
    const reward =
      (unminted * tx.weight * duration * (10n * YEAR_S + 2n * duration)) /
      (this.supply * 100n * YEAR_S * YEAR_S);
    const validatorFee = (reward * BigInt(Math.round(validator.fee * 100))) / 10_000n;
    return { tx, validator, reward, validatorFee };
  }
}

import { createHash } from 'node:crypto';
import { sumOf, type Transaction, type TxKind } from '@libs/tavro-client/kit/formats';
import { COIN, check, DAY, type Parameters } from './parameters';

export type DelegationTx = Extract<Transaction, { kind: typeof TxKind.DELEGATION }>;

export interface Validator {
  /** Its 20 bytes, which are also the address that gets its fees. */
  nodeID: string;
  name?: string;
  stake: bigint;
  end: number;
  /** Percent, like `uptime`. */
  fee: number;
  uptime: number;
}

export interface Delegation {
  tx: DelegationTx;
  validator: Validator;
  /** What is minted at the end: the delegator's share and the validator's. */
  reward: bigint;
  validatorFee: bigint;
}

const YEAR = BigInt(365 * DAY);
const MAX_SUPPLY = 720_000_000n * COIN;
const MAX_WEIGHT = 3_000_000n * COIN;
const WEIGHT_FACTOR = 5n;

/** Twenty bytes that stand for somebody whose key nobody has. */
export const addressNamed = (name: string): string =>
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

  weightOf(validator: Validator): bigint {
    return sumOf(this.delegationsTo(validator).flatMap(({ tx }) => ({ amount: tx.weight })));
  }

  /** The delegation that the transaction would start. Nothing changes yet. */
  review(tx: DelegationTx, now: number): Delegation {
    const { minDelegatorStake, minDuration } = this.parameters;
    const validator = this.validators.get(tx.nodeID);
    const duration = tx.end - tx.start;
    check(validator && validator.end > now, 'This node is not a validator.');
    check(tx.weight >= minDelegatorStake, 'The stake is below the minimum.');
    check(tx.start > now, 'The start of the delegation has passed.');
    check(duration >= minDuration, 'The delegation is too short.');
    check(duration <= YEAR, 'The delegation is too long.');
    check(tx.end <= validator.end, 'The delegation would end after its validator.');
    const total = validator.stake + this.weightOf(validator) + tx.weight;
    const hasRoom = total <= validator.stake * WEIGHT_FACTOR && total <= MAX_WEIGHT;
    check(hasRoom, 'The validator has no room for this stake.');

    // From 10 % a year for the shortest to 12 % for a whole year, of the stake's share of what is left.
    const share = (MAX_SUPPLY - this.supply) * tx.weight * duration;
    const reward = (share * (10n * YEAR + 2n * duration)) / (this.supply * 100n * YEAR * YEAR);
    const validatorFee = (reward * BigInt(Math.round(validator.fee * 100))) / 10_000n;
    return { tx, validator, reward, validatorFee };
  }
}

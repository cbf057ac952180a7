import { readOr } from '@libs/http/readOr';
import { getErrorMessage } from '@/lib/errors';
import type { ServiceError } from '@/types/accounts';
import type { Producer, RefundRow, StakeRow, VoterRow } from '@/types/staking';
import { RepositoryNorvix } from './repositoryNorvix';

/** All validators are requested as one page. */
const MAX_VALIDATORS = 100;

const NVX_AMOUNT = /^\d{1,15}\.\d{4} NVX$/;

/**
 * Returns the value if it is a string. Producers enter their own names and logos, which the explorer does
 * not check.
 */
const ifString = (value: unknown) => (typeof value === 'string' ? value : undefined);

const isRefund = ({ quantity, request_time }: RefundRow) =>
  Number.isFinite(quantity) && quantity >= 0 && !Number.isNaN(Date.parse(request_time));

export class StakingRepository extends RepositoryNorvix {
  /** Returns the producers without those that have retired, because the chain refuses every vote that contains one. */
  getValidators(): Promise<Producer[]> {
    return readOr([], 'Error fetching Validators', async () => {
      const response = await this.chainClient.getProducers(1, MAX_VALIDATORS);
      const producers = Array.isArray(response) ? response : response?.producers;
      if (!Array.isArray(producers))
        throw new Error('The response does not contain a list of producers');
      return producers
        .filter((producer) => typeof producer?.owner === 'string' && producer.is_active !== 0)
        .map(({ candidate_name, logo, ...producer }) => ({
          ...producer,
          candidate_name: ifString(candidate_name),
          logo: ifString(logo),
        }));
    });
  }

  /**
   * Returns the account's stakes. After a failure it returns an error, because an empty list would mean
   * that the account has none.
   */
  getNvxAccountStakes(account: string): Promise<StakeRow[] | ServiceError> {
    return readOrError('Error fetching nvx account stake', async () => {
      const stakes = await this.chainClient.getNvxAccountStakes(account);
      const unreadable = stakes.find(({ quantity }) => !NVX_AMOUNT.test(quantity));
      if (unreadable) throw new Error(`"${unreadable.quantity}" is not an amount of NVX`);
      return stakes;
    });
  }

  /** Returns the amount that the account has unstaked and not yet got back, if any. */
  getNvxAccountRefund(account: string): Promise<RefundRow | ServiceError | undefined> {
    return readOrError('Error fetching nvx account refund', async () => {
      const refund = await this.chainClient.getNvxAccountRefund(account);
      if (refund && !isRefund(refund)) throw new Error('The refund cannot be read');
      return refund;
    });
  }

  /** Returns the account's rewards, or undefined if it is not in the table of voters. */
  getDelegator(account: string): Promise<VoterRow | ServiceError | undefined> {
    return readOrError('Error fetching Delegator', () => this.chainClient.getNvxVoter(account));
  }

  /** Returns the yield of staking in percent per year, or 0 if it cannot be read. */
  async getAPR(): Promise<number> {
    const figures = await this.chainClient.getNvxTotalStakedAndApr();
    return figures && Number.isFinite(figures.apr) ? figures.apr : 0;
  }
}

async function readOrError<Result>(text: string, read: () => Promise<Result>) {
  try {
    return await read();
  } catch (failure) {
    const error = getErrorMessage(failure);
    debug.error(text, error);
    return { error };
  }
}

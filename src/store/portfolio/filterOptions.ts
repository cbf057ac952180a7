import { isHexString } from '@/services/keys/keyFormats';
import { isNorvixChain } from '@/services/networks/chainFamilies';
import { PORTFOLIO_EVM_CHAINS } from '@/types/chains';
import { toAccountId } from './accountId';
import type { PortfolioFilterAccount, PortfolioState, UnifiedAccount } from './state';

type SubAccounts = UnifiedAccount['subAccounts'];
/** The accounts with one address, by tag (the name of a Norvix account), or by '' if there is no tag. */
type Bucket = Map<string, PortfolioFilterAccount>;

/**
 * An account is identified by its address on the first of these chains on which it has one. Some are
 * listed twice: their first place counts.
 */
export const HEX_PRIORITY: readonly string[] = [
  ...['ethereum', 'tavro-c-60', 'optimism', 'tavrol2', 'tavro-c-194'],
  ...PORTFOLIO_EVM_CHAINS,
];

export function pickHexFrom(
  subAccounts: SubAccounts,
  priority: readonly string[],
): string | undefined {
  for (const chain of priority) {
    const found = subAccounts[chain]?.find(({ address }) => isHexString(address));
    if (found) return found.address;
  }
  return undefined;
}

function ensureTagBucket(buckets: Map<string, Bucket>, address: string): Bucket {
  const bucket = buckets.get(address) ?? new Map();
  buckets.set(address, bucket);
  return bucket;
}

function upsertAccount(
  bucket: Bucket,
  tag: string,
  unified: UnifiedAccount,
  address: string,
  chains: string[],
): void {
  const known = bucket.get(tag);
  bucket.set(
    tag,
    known
      ? { ...known, chains: [...new Set([...known.chains, ...chains])] }
      : {
          id: toAccountId(address, tag),
          unifiedId: unified.id,
          chains,
          address,
          tag: tag || undefined,
        },
  );
}

function cleanupEmptyWhenTaggedExists(bucket: Bucket): void {
  if (bucket.size > 1) bucket.delete('');
}

const flattenAccounts = (buckets: Map<string, Bucket>): PortfolioFilterAccount[] =>
  [...buckets.values()].flatMap((bucket) => [...bucket.values()]);

/** Returns the chains and accounts of the portfolio page's snapshot, which the user can hide. */
export function extractFilterData(accounts: UnifiedAccount[]): PortfolioState['filterOptions'] {
  const allChains = new Set<string>();
  const buckets = new Map<string, Bucket>();
  for (const unified of accounts) {
    const { subAccounts } = unified;
    const chains = Object.keys(subAccounts);
    for (const chain of chains) allChains.add(chain);
    const address = pickHexFrom(subAccounts, HEX_PRIORITY);
    if (!address) continue;

    const bucket = ensureTagBucket(buckets, address);
    const norvixChains = chains.filter(isNorvixChain);
    const tags = norvixChains.flatMap((chain) =>
      (subAccounts[chain] ?? []).map(({ tag = '' }) => tag),
    );
    for (const tag of norvixChains.length > 0 ? tags : ['']) {
      upsertAccount(bucket, tag, unified, address, chains);
    }
  }
  for (const bucket of buckets.values()) cleanupEmptyWhenTaggedExists(bucket);
  return { chains: [...allChains], accounts: flattenAccounts(buckets) };
}

import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { askSeveral } from './askSeveral';
import { failedAt, markAsFailed } from './failedNodes';

/** A history indexer, and by how many milliseconds it is behind the chain. */
interface IndexerState {
  url: string;
  delay: number;
}

/** An indexer's report about its parts, each of which has different fields. */
interface HealthReport {
  health?: {
    service_data?: {
      head_block_num?: number;
      /** The age of the node's newest block in milliseconds. The indexer's own node can be behind, too. */
      time_offset?: number;
      last_indexed_block?: number;
    };
  }[];
}

const TIMEOUT_MS = 3000;
const BLOCK_INTERVAL_MS = 500;

/** An indexer that is up to date is a few seconds behind the chain. */
const MAX_DELAY_MS = 30_000;

export const isUpToDate = ({ delay }: IndexerState): boolean => delay <= MAX_DELAY_MS;

async function readState(url: string): Promise<IndexerState | undefined> {
  try {
    const { status, text } = await fetchWithTimeout(`${url}/v2/health`, { timeout: TIMEOUT_MS });
    // Some operators hide the state, which is no failure.
    if ([401, 403, 404].includes(status)) return undefined;
    const { health = [] }: HealthReport = JSON.parse(text);
    const parts = health.map(({ service_data }) => service_data);
    const node = parts.find((part) => part?.head_block_num);
    const lastBlock = parts.find((part) => part?.last_indexed_block)?.last_indexed_block;
    if (!node?.head_block_num || !lastBlock) throw new Error('The report lacks the newest blocks');
    const blocksBehind = node.head_block_num - lastBlock;
    return { url, delay: blocksBehind * BLOCK_INTERVAL_MS + (node.time_offset ?? 0) };
  } catch (error) {
    debug.log(`${url} does not report its state`, error);
    markAsFailed(url);
    return undefined;
  }
}

/** The indexers that were chosen last, one for each network. */
const chosen = new Set<string>();

/**
 * Returns the indexer that was chosen last, as long as it is up to date. Another one can be some seconds behind it, and
 * lack a payment that the history has already shown.
 *
 * Otherwise it returns the first one to report that it is up to date. If none is, it returns the one that is least behind,
 * or, if none reports its state, the first that has not failed. If all hide their state, it counts as up to date, because
 * the user would otherwise be warned forever.
 */
export async function findFastestIndexer(urls: readonly string[]): Promise<IndexerState> {
  const last = urls.find((url) => chosen.has(url) && !failedAt(url));
  const lastState = last && (await readState(last));
  if (lastState && isUpToDate(lastState)) return lastState;
  const states = await askSeveral(urls, readState, (found) => found.some(isUpToDate));
  const unknown = {
    url: urls.find((url) => !failedAt(url)) ?? urls[0] ?? '',
    delay: urls.some(failedAt) ? Number.POSITIVE_INFINITY : 0,
  };
  const [best = unknown] = states.sort((a, b) => a.delay - b.delay);
  for (const url of urls) chosen.delete(url);
  chosen.add(best.url);
  return best;
}

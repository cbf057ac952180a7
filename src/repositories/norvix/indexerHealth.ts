import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { getErrorMessage } from '@/lib/errors';

/** An indexer's report about its parts, each of which has different fields. */
interface HealthDocument {
  health?: { service_data?: { head_block_num?: number; last_indexed_block?: number } }[];
  /** The time in milliseconds that the indexer took for this response. */
  query_time_ms?: number;
}

interface Health {
  /** Whether the indexer has read the newest blocks. */
  isSynchronized: boolean;
  responseTime: number;
}

const TIMEOUT_MS = 3000;

/** With two blocks a second this is one minute. */
const MAX_BLOCKS_BEHIND = 120;

/** Returns undefined if the document does not say how far the indexer has read. */
function processHealthData(document: HealthDocument): Health | undefined {
  const parts = (document.health ?? []).map(({ service_data }) => service_data);
  const head = parts.find((part) => part?.head_block_num)?.head_block_num;
  const indexed = parts.find((part) => part?.last_indexed_block)?.last_indexed_block;
  if (!head || !indexed) return undefined;
  return {
    isSynchronized: head - indexed <= MAX_BLOCKS_BEHIND,
    responseTime: document.query_time_ms ?? Number.MAX_VALUE,
  };
}

async function fetchServicesHealthData(endpoint: string): Promise<Health> {
  const response = await fetchWithTimeout(`${endpoint}/v2/health`, { timeout: TIMEOUT_MS });
  const health = processHealthData(JSON.parse(response.text));
  if (!health) throw new Error('No health data');
  return health;
}

async function fetchHealthDataForEndpoint(endpoint: string) {
  try {
    const health = await fetchServicesHealthData(endpoint);
    if (health.isSynchronized) return { endpoint, ...health };
    debug.log(`Invalid Hyperion endpoint: ${endpoint}`, 'Not synchronized.');
  } catch (error) {
    debug.log(`Invalid Hyperion endpoint: ${endpoint}`, getErrorMessage(error));
  }
  return undefined;
}

/**
 * Returns the fastest indexer that has read the newest blocks, or undefined if none has. Of equally fast ones
 * it returns the first.
 */
export async function getFastestSyncedEndpoint(
  endpoints: readonly string[],
): Promise<string | undefined> {
  const results = await Promise.all(
    endpoints.map((endpoint) => fetchHealthDataForEndpoint(endpoint)),
  );
  const [fastest] = results
    .filter((result) => result !== undefined)
    .sort((a, b) => a.responseTime - b.responseTime);
  return fastest?.endpoint;
}

import { fetchWithTimeout } from '@libs/http/fetchWithTimeout';
import { readRows } from '@libs/http/rows';
import { z } from 'zod';
import { NORVIX_PROD_API_URL } from './endpoints';

const tokenGroup = z.object({
  chain_name: z.string(),
  tp_network_group_id: z.union([z.string(), z.number()]).nullish(),
  mapped_symbols: z.record(z.string(), z.string().nullable()).nullish(),
});
type TokenGroupRecord = z.infer<typeof tokenGroup>;

interface PayTokenGroup {
  /** The pay service's id of the network. */
  groupId?: string | number | null;
  /** Maps a token's symbol to that of the pay service. */
  mappedSymbols: ReadonlyMap<string, string | null>;
}

async function fetchMainnetTavroPayTokensMap(): Promise<TokenGroupRecord[]> {
  const url = `${NORVIX_PROD_API_URL}/v1/chain/tavro-pay-tokens-map`;
  try {
    const response = await fetchWithTimeout(url);
    if (!response.ok) {
      const { status, statusText } = response;
      debug.error(`[NORVIX] - Error fetching ${url}: ${status} ${statusText}`);
      return [];
    }
    const rows = z.array(z.unknown()).parse(JSON.parse(response.text));
    // A million unreadable rows are only 2 MB long, but would freeze the app at each start.
    return readRows(rows.slice(0, 1000), (row) => tokenGroup.parse(row));
  } catch (error) {
    debug.error('[NORVIX] - Failed to fetch mainnet tavro pay tokens map:', error);
    return [];
  }
}

/** Tells which tokens can be bought with money, and which symbols the pay service has for them. */
class TavroPayService {
  private loading?: Promise<void>;
  private tokenGroups = new Map<string, PayTokenGroup>();

  /** Tells whether the tokens have been loaded. Until then nothing can be bought. */
  get isInitialised(): boolean {
    return this.tokenGroups.size > 0;
  }

  /** Loads the tokens, unless an earlier call has succeeded or is still loading. */
  init(): Promise<void> {
    this.loading ??= this.load();
    return this.loading;
  }

  private async load(): Promise<void> {
    const records = await fetchMainnetTavroPayTokensMap();
    if (records.length === 0) this.loading = undefined;
    this.tokenGroups = new Map(
      records.map(({ chain_name, tp_network_group_id, mapped_symbols }) => [
        chain_name,
        {
          groupId: tp_network_group_id,
          mappedSymbols: new Map(Object.entries(mapped_symbols ?? {})),
        },
      ]),
    );
  }

  getGroupIdForChain(chainName: string): string | number | undefined {
    return this.tokenGroups.get(chainName)?.groupId ?? undefined;
  }

  /** Returns the pay service's symbol of a token, or the given one if they are the same. */
  getMappedSymbol(chainName: string, symbol: string): string {
    return this.tokenGroups.get(chainName)?.mappedSymbols.get(symbol) || symbol;
  }

  isChainSupported(chainName: string): boolean {
    const group = this.tokenGroups.get(chainName);
    return group !== undefined && Boolean(group.groupId) && group.mappedSymbols.size > 0;
  }

  isTokenSupported(chainName: string, symbol: string): boolean {
    return Boolean(this.tokenGroups.get(chainName)?.mappedSymbols.get(symbol));
  }
}

export const tavroPayService = new TavroPayService();

export const isChainBuySupported = (chainName: string): boolean =>
  tavroPayService.isChainSupported(chainName);

export const isTokenBuySupported = (symbol: string, chainName: string): boolean =>
  isChainBuySupported(chainName) && tavroPayService.isTokenSupported(chainName, symbol);

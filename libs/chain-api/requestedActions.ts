import type { Abi } from './abi';
import type { NodeClient } from './nodeClient';
import type { PackedAction, PlainAction } from './transactions';

/** This is long enough for one request. A contract may be replaced at any time. */
const CACHE_LIFE_MS = 60_000;

/**
 * Actions on any contract that others ask the wallet to sign. Only a node knows their format, so this is
 * the only place that requests ABIs. It packs nothing.
 */
export class RequestedActions {
  private readonly abis = new Map<string, { abi: Promise<Abi>; until: number }>();

  constructor(private readonly rpc: NodeClient) {}

  /** Returns a contract's ABI according to a node. What is built with it must be shown with `read`. */
  getAbi(account: string): Promise<Abi> {
    const cached = this.abis.get(account);
    if (cached && cached.until > Date.now()) return cached.abi;
    const abi = this.rpc.get_abi(account).then((response) => {
      if (!response.abi) throw new Error(`The account "${account}" has no contract`);
      return response.abi;
    });
    this.abis.set(account, { abi, until: Date.now() + CACHE_LIFE_MS });
    abi.catch(() => this.abis.delete(account));
    return abi;
  }

  /** Decodes an action. If the wallet has a schema for it, no node is involved. */
  async read(action: PackedAction): Promise<PlainAction> {
    const { unpackRequestedAction } = await import('./antelope');
    return unpackRequestedAction(action, () => this.getAbi(action.account));
  }
}

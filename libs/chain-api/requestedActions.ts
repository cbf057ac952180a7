import type { Abi } from './abi';
import type { NodeClient } from './nodeClient';
import type { PackedAction, PlainAction } from './transactions';

/** Long enough for one request. A contract may be replaced at any time. */
const CACHE_TIME = 60_000;

/**
 * Actions that others ask the wallet to sign, on any contract. Only a node can tell what these look
 * like, so this is the one place that asks for ABIs. It packs nothing.
 */
export class RequestedActions {
  private readonly abis = new Map<string, { abi: Promise<Abi>; until: number }>();

  constructor(private readonly rpc: NodeClient) {}

  /** A node's word for a contract's ABI. What it was used for has to be shown with `read`. */
  getAbi(account: string): Promise<Abi> {
    const cached = this.abis.get(account);
    if (cached && cached.until > Date.now()) return cached.abi;
    const abi = this.rpc.get_abi(account).then((response) => {
      if (!response.abi) throw new Error(`The account "${account}" has no contract`);
      return response.abi;
    });
    this.abis.set(account, { abi, until: Date.now() + CACHE_TIME });
    abi.catch(() => this.abis.delete(account));
    return abi;
  }

  /** What the bytes say. No node is asked about an action whose form the wallet carries. */
  async read(action: PackedAction): Promise<PlainAction> {
    const { unpackRequestedAction } = await import('./antelope');
    return unpackRequestedAction(action, () => this.getAbi(action.account));
  }
}

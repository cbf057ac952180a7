import type { Abi } from './abi';
import type { NodeClient } from './nodeClient';
import type { PackedAction, PlainAction } from './transactions';

/** The life of a cached ABI is long enough for one request, and short because contracts can be replaced. */
const CACHE_LIFE_MS = 60_000;

/**
 * Decodes actions that the wallet has not created itself, such as those that a site asks it to sign. They can
 * call any contract, whose ABI only a node knows. Nothing else requests ABIs from nodes, and this class
 * serialises nothing with them.
 */
export class RequestedActions {
  private readonly abis = new Map<string, { abi: Promise<Abi>; until: number }>();

  constructor(private readonly rpc: NodeClient) {}

  /** Returns a contract's ABI from a node, which may have forged it. */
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

  /** Decodes an action. A node is asked only if the wallet has no ABI for it. */
  async read(action: PackedAction): Promise<PlainAction> {
    const { ActionReader, abiOf } = await import('./actionReader');
    const abi = await abiOf(action, (contract) => this.getAbi(contract));
    return new ActionReader().read(action, abi).plain;
  }
}

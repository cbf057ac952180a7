import { encodeName } from '@libs/chain-api/names';
import type { NodeClient } from '@libs/chain-api/nodeClient';
import type { GeneratedAddress } from '@libs/chain-api/walletServices';
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import { readRows } from '@libs/http/rows';
import { waitAtMost } from '@/lib/wait';
import type { DepositAddressRow } from '@/types/assets';
import type { SuccessTransactData } from '@/types/repositories';
import { RepositoryNorvix } from './repositoryNorvix';

/** The time that another node has to confirm a deposit address. */
const CONFIRMATION_TIMEOUT_MS = 2000;

/** Reads and creates deposit addresses on other chains. Payments to them arrive in the account. */
export class AddressRepository extends RepositoryNorvix {
  /**
   * Returns the confirmed deposit addresses. A false one would receive all payments of the user, so an
   * address is omitted if another node does not confirm it. The bridge can then be asked for one. If only
   * one node responds, it is trusted.
   */
  async getAddressesByAccountName(
    account: string,
    tables: { ADDRESSES: string },
  ): Promise<DepositAddressRow[]> {
    const key = encodeName(account);
    const read = async (nodes: NodeClient) => {
      const { rows } = await nodes.get_table_rows<DepositAddressRow>({
        code: WRAP_CONTRACT,
        scope: WRAP_CONTRACT,
        table: tables.ADDRESSES,
        index_position: 2,
        key_type: 'i64',
        lower_bound: key,
        upper_bound: key,
        limit: -1,
      });
      const known = readRows(rows, (row) => (typeof row.address === 'string' ? row : undefined));
      return known.filter((row) => row.account === account && row.address);
    };
    const { rpc } = this.chainClient;
    const known = await read(rpc);
    const confirmed = await waitAtMost(CONFIRMATION_TIMEOUT_MS, read(rpc.withoutFirst())).catch(
      () => undefined,
    );
    if (!confirmed) return known;
    return known.filter(({ chain, address }) =>
      confirmed.some((row) => row.chain === chain && row.address === address),
    );
  }

  /** Has the bridge create an address for the account that signed. */
  async generateAddress(
    body: SuccessTransactData & { coin: string; wallet: string },
  ): Promise<GeneratedAddress> {
    const [response, { generateAddressResponse }] = await Promise.all([
      this.chainClient.generateAddress(body),
      import('@libs/bridge/schemas'),
    ]);
    const { data } = generateAddressResponse.safeParse(response);
    if (!data?.address) throw new Error('The bridge gave no address');
    return data;
  }
}

import { encodeName } from '@libs/chain-api/names';
import type { NodeClient } from '@libs/chain-api/nodeClient';
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import { readRows } from '@libs/http/rows';
import type { DepositAddressRow } from '@/types/assets';
import type { SuccessTransactData } from '@/types/repositories';
import { RepositoryNorvix } from './repositoryNorvix';

/** Reads and creates deposit addresses on other chains. Payments to them arrive in the account. */
export class AddressRepository extends RepositoryNorvix {
  /**
   * Returns the account's deposit addresses that two nodes report. A false address would receive the user's
   * money, so an address that only one node reports is omitted. The app then requests it from the bridge.
   *
   * @throws if fewer than two nodes respond
   */
  async getAddressesByAccountName(
    account: string,
    tables: { ADDRESSES: string },
  ): Promise<DepositAddressRow[]> {
    const key = encodeName(account);
    const readAddresses = async (node: NodeClient) => {
      const { rows } = await node.get_table_rows<DepositAddressRow>({
        code: WRAP_CONTRACT,
        scope: WRAP_CONTRACT,
        table: tables.ADDRESSES,
        index_position: 2,
        key_type: 'i64',
        lower_bound: key,
        upper_bound: key,
        limit: -1,
      });
      const readable = readRows(rows, (row) => (typeof row.address === 'string' ? row : undefined));
      return readable.filter((row) => row.account === account && row.address);
    };
    const [known, confirmed] = await this.chainClient.rpc.readTwice(readAddresses);
    return known.filter(({ chain, address }) =>
      confirmed.some((row) => row.chain === chain && row.address === address),
    );
  }

  /** Requests a new deposit address from the bridge. `body` is signed by the account. */
  async generateAddress(
    body: SuccessTransactData & { coin: string; wallet: string },
  ): Promise<{ address: string; memo?: string }> {
    const { address, memo } = await this.chainClient.generateAddress(body);
    // A deposit without its memo would be lost. A number is refused, too, because it could have lost digits.
    const isReadable = typeof address === 'string' && typeof (memo ?? '') === 'string';
    if (!isReadable || !address) throw new Error('The bridge returned no address');
    return { address, memo: memo ?? undefined };
  }
}

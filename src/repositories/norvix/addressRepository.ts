import { encodeName } from '@libs/chain-api/names';
import type { GeneratedAddress } from '@libs/chain-api/walletServices';
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import { readRows } from '@libs/http/rows';
import type { DepositAddressRow } from '@/types/assets';
import type { SuccessTransactData } from '@/types/repositories';
import { RepositoryNorvix } from './repositoryNorvix';

/** Addresses on other chains. What is paid to one of them arrives here. */
export class AddressRepository extends RepositoryNorvix {
  async getAddressesByAccountName(
    account: string,
    tables: { ADDRESSES: string },
  ): Promise<DepositAddressRow[]> {
    const key = encodeName(account);
    const { rows } = await this.chainClient.rpc.get_table_rows<DepositAddressRow>({
      ...{ code: WRAP_CONTRACT, scope: WRAP_CONTRACT, table: tables.ADDRESSES },
      ...{ index_position: 2, key_type: 'i64', lower_bound: key, upper_bound: key, limit: -1 },
    });
    const known = readRows(rows, (row) => (typeof row.address === 'string' ? row : undefined));
    return known.filter((row) => row.account === account && row.address);
  }

  /** Has the bridge make an address for the account that signed. */
  async generateAddress(
    body: SuccessTransactData & { coin: string; wallet: string },
  ): Promise<GeneratedAddress> {
    const [answer, { generateAddressResponse }] = await Promise.all([
      this.chainClient.generateAddress(body),
      import('@libs/bridge/schemas'),
    ]);
    const { data } = generateAddressResponse.safeParse(answer);
    if (!data?.address) throw new Error('The bridge gave no address');
    return data;
  }
}

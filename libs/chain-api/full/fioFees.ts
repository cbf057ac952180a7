import type { ChainClient } from '../chainClient';
import type { PlainAction } from '../transactions';
import { getFIOAddresses } from './fioTables';

export interface FioFee {
  end_point: string;
  /** The fee in the token's smallest unit. Nodes write numbers of more than 32 bits as strings. */
  suf_amount: number | string;
}

/** The names under which the fee table lists the actions. */
const FEE_ENDPOINTS: Record<string, string> = {
  'eosio::deleteauth': 'auth_delete',
  'eosio::linkauth': 'auth_link',
  'eosio::regproducer': 'register_producer',
  'eosio::regproxy': 'register_proxy',
  'eosio::unregprod': 'unregister_producer',
  'eosio::unregproxy': 'unregister_proxy',
  'eosio::updateauth': 'auth_update',
  'eosio::voteproducer': 'vote_producer',
  'eosio::voteproxy': 'proxy_vote',
  'fio.token::trnsfiopubky': 'transfer_tokens_pub_key',
  'fio.address::addaddress': 'add_pub_address',
  'fio.address::regaddress': 'register_fio_address',
  'fio.address::regdomain': 'register_fio_domain',
  'fio.address::renewaddress': 'renew_fio_address',
  'fio.address::renewdomain': 'renew_fio_domain',
  'fio.address::setdomainpub': 'set_fio_domain_public',
  'eosio.msig::approve': 'msig_approve',
  'eosio.msig::cancel': 'msig_cancel',
  'eosio.msig::exec': 'msig_exec',
  'eosio.msig::invalidate': 'msig_invalidate',
  'eosio.msig::propose': 'msig_propose',
  // Withdrawing an approval has the same fee as giving it.
  'eosio.msig::unapprove': 'msig_approve',
  'fio.reqobt::newfundsreq': 'new_funds_request',
  'fio.reqobt::rejectfndreq': 'reject_funds_request',
  'fio.reqobt::cancelfndreq': 'cancelfndreq',
  'fio.reqobt::recordobt': 'record_obt_data',
  'fio.reqobt::newpubaddreq': 'new_pub_address_request',
  'fio.reqobt::relpubadd': 'release_pub_address',
  'fio.reqobt::rejectaddreq': 'reject_pub_address_request',
  'fio.reqobt::canceladdreq': 'cancel_pub_address_request',
  'fio.lock::trnsloctoks': 'transfer_locked_tokens',
  'fio.lock::locktokens': 'lock_tokens',
  'fio.address::remaddress': 'remove_pub_address',
  'fio.address::remalladdr': 'remove_all_pub_addresses',
  'fio.address::burnaddress': 'burn_fio_address',
  'fio.address::xferdomain': 'transfer_fio_domain',
  'fio.address::xferaddress': 'transfer_fio_address',
};

export async function getFIOFees({ rpc }: ChainClient): Promise<FioFee[]> {
  try {
    const query = { code: 'fio.fee', scope: 'fio.fee', table: 'fiofees', limit: -1 };
    return (await rpc.get_table_rows<FioFee>(query)).rows;
  } catch {
    return [];
  }
}

/** Returns the fields of an action, or an empty list if the contract does not have it. */
async function fieldsOf({ requested }: ChainClient, action: PlainAction): Promise<string[]> {
  const { actions, structs } = await requested.getAbi(action.account);
  const type = actions.find(({ name }) => name === action.name)?.type;
  return structs.find(({ name }) => name === type)?.fields.map(({ name }) => name) ?? [];
}

function feeOf({ account, name }: PlainAction, fees: FioFee[]) {
  const endpoint = FEE_ENDPOINTS[`${account}::${name}`];
  return endpoint && (fees.find(({ end_point }) => end_point === endpoint)?.suf_amount ?? 0);
}

/**
 * Adds the fee, the account, its FIO address and the id of the service provider (`tpid`) to the data of the
 * actions that have these fields. Existing values are never replaced.
 */
export async function addFIOFeeToActions(
  client: ChainClient,
  actions: PlainAction[],
  actor: string,
): Promise<PlainAction[]> {
  const fees = await getFIOFees(client);
  for (const action of actions) {
    const fields = await fieldsOf(client, action);
    const defaults = {
      max_fee: () => feeOf(action, fees),
      actor: () => actor,
      tpid: () => client.constants.FIO_FEES_ACCOUNT,
      fio_address: async () => (await getFIOAddresses(client, actor))[0]?.name,
    };
    for (const [field, read] of Object.entries(defaults)) {
      if (!fields.includes(field) || action.data[field] !== undefined) continue;
      const value = await read();
      if (value !== undefined) action.data[field] = value;
    }
  }
  return [...actions];
}

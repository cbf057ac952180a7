import type { Abi } from './abi';

// An ABI describes how a contract reads the data of its actions. A malicious node could swap the memo and the
// recipient in it. So the wallet serialises the actions that it creates itself only with the ABIs in this file.

/**
 * The names and types of fields, in the order in which they are serialised. If a type ends in "$", the field
 * may be absent.
 */
type Fields = Record<string, string>;

const TOKEN_TRANSFER = { from: 'name', to: 'name', quantity: 'asset', memo: 'string' };

const ACTIONS: Record<`${string}::${string}`, Fields> = {
  'eosio.token::transfer': TOKEN_TRANSFER,
  'xtokens::transfer': TOKEN_TRANSFER,
  'atomicassets::transfer': { from: 'name', to: 'name', asset_ids: 'uint64[]', memo: 'string' },

  'eosio::stakenvx': { from: 'name', receiver: 'name', stake_nvx_quantity: 'asset' },
  'eosio::unstakenvx': { from: 'name', receiver: 'name', unstake_nvx_quantity: 'asset' },
  'eosio::refundnvx': { owner: 'name' },
  'eosio::voterclaim': { owner: 'name' },
  'eosio::voteproducer': { voter: 'name', proxy: 'name', producers: 'name[]' },

  'eosio::updateauth': { account: 'name', permission: 'name', parent: 'name', auth: 'authority' },
  'eosio::deleteauth': { account: 'name', permission: 'name' },
  'eosio::linkauth': { account: 'name', code: 'name', type: 'name', requirement: 'name' },
  'eosio::unlinkauth': { account: 'name', code: 'name', type: 'name' },

  'eosio.msig::propose': {
    proposer: 'name',
    proposal_name: 'name',
    requested: 'permission_level[]',
    trx: 'transaction',
  },
  'eosio.msig::approve': {
    proposer: 'name',
    proposal_name: 'name',
    level: 'permission_level',
    proposal_hash: 'checksum256$',
  },
  'eosio.msig::exec': { proposer: 'name', proposal_name: 'name', executer: 'name' },

  'webauthn::createcred': {
    account: 'name',
    key_name: 'string',
    key: 'credential_key',
    credential_id: 'string',
  },
  'webauthn::deletecred': { account: 'name', key: 'credential_key' },

  'eosio.norvix::setusername': { acc: 'name', name: 'string' },
  'eosio.norvix::setuserava': { acc: 'name', ava: 'string' },

  'norvix.wrap::generateauth': { time: 'string', norvixAccount: 'name' },
};

const STRUCTS: Record<string, Fields> = {
  permission_level: { actor: 'name', permission: 'name' },
  key_weight: { key: 'public_key', weight: 'uint16' },
  permission_level_weight: { permission: 'permission_level', weight: 'uint16' },
  wait_weight: { wait_sec: 'uint32', weight: 'uint16' },
  authority: {
    threshold: 'uint32',
    keys: 'key_weight[]',
    accounts: 'permission_level_weight[]',
    waits: 'wait_weight[]',
  },
  credential_key: { key: 'credential_public_key', user_presence: 'uint8', rpid: 'string' },
  rsa_public_key: { modulus: 'bytes', exponent: 'bytes' },
  action: { account: 'name', name: 'name', authorization: 'permission_level[]', data: 'bytes' },
  extension: { type: 'uint16', data: 'bytes' },
  transaction: {
    expiration: 'time_point_sec',
    ref_block_num: 'uint16',
    ref_block_prefix: 'uint32',
    max_net_usage_words: 'varuint32',
    max_cpu_usage_ms: 'uint8',
    delay_sec: 'varuint32',
    context_free_actions: 'action[]',
    actions: 'action[]',
    transaction_extensions: 'extension[]',
  },
};

const CREDENTIAL_KEYS = {
  types: ['ecc_public_key', 'eth_public_key'].map((name) => ({
    new_type_name: name,
    type: 'bytes',
  })),
  variants: [
    {
      name: 'credential_public_key',
      types: ['ecc_public_key', 'rsa_public_key', 'eth_public_key'],
    },
  ],
};

interface ActionName {
  account: string;
  name: string;
}

/** Returns whether the table above contains the action of this contract. */
export const isKnownAction = ({ account, name }: ActionName): boolean =>
  `${account}::${name}` in ACTIONS;

/**
 * Returns an ABI for one action, if the wallet has one. The action "transfer" of any other contract is taken
 * for a token transfer, because anybody can create a token and all tokens have the same action.
 */
export function ownAbi({ account, name }: ActionName): Abi | undefined {
  const fields =
    ACTIONS[`${account}::${name}`] ?? (name === 'transfer' ? TOKEN_TRANSFER : undefined);
  if (!fields) return undefined;
  const structs = Object.entries({ ...STRUCTS, [name]: fields }).map(([struct, members]) => ({
    name: struct,
    base: '',
    fields: Object.entries(members).map(([field, type]) => ({ name: field, type })),
  }));
  const actions = [{ name, type: name }];
  return { version: 'eosio::abi/1.2', ...CREDENTIAL_KEYS, structs, actions, tables: [] };
}

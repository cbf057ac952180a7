/*
 * Answers a node's requests about accounts, their contracts and their permissions, without
 * changing the chain. Each handler reads its parameters from the request, looks them up in the
 * chain's storage and returns an object with the field names of the node's response. Requests for
 * one account go through `findAccount`, which throws for unknown names, whereas the searches by
 * key or controlling account scan all accounts and may return an empty list. Keys are compared in
 * the current format and pass through `legacyKey` only on their way out.
 */
import { PublicKey, Serializer } from '@wharfkit/antelope';
import { chainTime } from '../../clock';
import type { PermissionLevel } from '../actions';
import { symbolToKey } from '../amounts';
import { keysFor } from '../authority';
import type { Chain } from '../chain';
import { voters } from '../contracts/staking';
import { accounts } from '../contracts/token';
import { ChainError } from '../errors';
import { nameToKey } from '../names';
import { sha256 } from '../signatures';
import type { Account } from '../storage';
import { legacyKey } from '../transactions';
import type { NodeRequest } from './nodeRequest';
import { withNumericBooleans } from './tables';

function findAccount(chain: Chain<string>, name: string): Account {
  const account = chain.storage.account(name);
  if (account) return account;
  // This kind has code 0 and no status of its own, so the response has HTTP status 500.
  throw new ChainError('exception', `unknown key (eosio::chain::name): ${name}`);
}

export function getAccount(chain: Chain, request: NodeRequest) {
  const account = findAccount(chain, request.string('account_name'));
  const { name, created, quota, permissions, links } = account;
  const unlimited = { used: -1, available: -1, max: -1 };
  // `addSystemAccount` sets this quota for accounts without a limit. The response shows it as -1.
  const isUnlimited = quota === Number.MAX_SAFE_INTEGER;
  // The row is found by symbol within the account's own scope. Without a row,
  // `core_liquid_balance` is left out of the response, but a balance of "0.0000 NVX" is a
  // non-empty text and stays.
  const balance = chain.row('eosio.token', accounts, symbolToKey('NVX'), name)?.balance;
  const voter = chain.row('eosio', voters, nameToKey(name));
  // Permissions are sorted by name, so "active" comes before "owner" whatever their order in
  // storage. A link without an action type is reported with `action: null`. Accounts without a
  // contract get the epoch as `last_code_update`.
  return {
    account_name: name,
    head_block_num: chain.head,
    head_block_time: chainTime(chain.blockTime(chain.head)),
    privileged: name === 'eosio',
    last_code_update: chainTime(chain.contract(name) ? created : 0),
    created: chainTime(created),
    ...(balance && { core_liquid_balance: balance }),
    ram_quota: isUnlimited ? -1 : quota,
    net_weight: -1,
    cpu_weight: -1,
    net_limit: unlimited,
    cpu_limit: unlimited,
    ram_usage: chain.storage.used(name),
    permissions: Object.entries(permissions)
      .sort(([a], [b]) => (a < b ? -1 : 1))
      .map(([perm_name, { parent, authority }]) => ({
        perm_name,
        parent,
        required_auth: {
          ...authority,
          keys: authority.keys.map(({ key, weight }) => ({ key: legacyKey(key), weight })),
        },
        linked_actions: links
          .filter(({ requirement }) => requirement === perm_name)
          .map(({ code, type }) => ({ account: code, action: type || null })),
      })),
    total_resources: null,
    self_delegated_bandwidth: null,
    refund_request: null,
    voter_info: voter ? withNumericBooleans(voter) : null,
    rex_info: null,
  };
}

export function getAbi(chain: Chain<string>, request: NodeRequest) {
  const { name } = findAccount(chain, request.string('account_name'));
  // An account without a contract is no error: the response then has only its name.
  const abi = chain.contract(name)?.abi;
  return { account_name: name, ...(abi && { abi }) };
}

export function getRawAbi(chain: Chain, request: NodeRequest) {
  const { name } = findAccount(chain, request.string('account_name'));
  const abi = chain.contract(name)?.abi;
  // Without a contract this is an empty array, so `abi` is an empty text and `abi_hash` the
  // SHA-256 of no bytes. `code_hash` is the same for all accounts and cannot reveal a change of
  // contract.
  const bytes = abi ? Serializer.encode({ object: abi }).array : new Uint8Array();
  return {
    account_name: name,
    code_hash: '0'.repeat(64),
    abi_hash: Buffer.from(sha256(bytes)).toString('hex'),
    abi: Buffer.from(bytes).toString('base64'),
  };
}

/** Converts a public key to the current format ("PUB_K1_…"). */
function parsePublicKey(text: string): string {
  try {
    // Different spellings of a key become the same text here, which the lookups in a `Set` depend
    // on.
    return String(PublicKey.from(text));
  } catch {
    throw new ChainError('public_key_type_exception', `Invalid public key: ${text}`);
  }
}

/** Lists all permissions whose authority contains one of the keys or accounts. */
export function getAccountsByAuthorizers(chain: Chain, request: NodeRequest) {
  // A single invalid key makes the whole request fail.
  const wantedKeys = new Set(request.list<string>('keys').map(parsePublicKey));
  // A plain name matches every permission of that account, an object only the one it names:
  // "alice" finds both alice@active and alice@owner.
  const wantedLevels = request
    .list<string | PermissionLevel>('accounts')
    .map((level) => (typeof level === 'string' ? { actor: level, permission: undefined } : level));
  // Yields one entry per match, not per permission, so a permission that contains two of the
  // wanted keys is listed twice. Weight and threshold show whether a match is enough alone: weight
  // 1 with threshold 2 is not.
  const found = chain.storage.allAccounts().flatMap(({ name, permissions }) =>
    Object.entries(permissions).flatMap(([permission_name, { authority }]) => {
      const { threshold } = authority;
      const common = { account_name: name, permission_name };
      return [
        ...authority.keys
          .filter(({ key }) => wantedKeys.has(key))
          .map(({ key, weight }) => ({
            ...common,
            authorizing_key: legacyKey(key),
            weight,
            threshold,
          })),
        ...authority.accounts
          .filter(({ permission: { actor, permission } }) =>
            wantedLevels.some(
              (level) => level.actor === actor && (level.permission ?? permission) === permission,
            ),
          )
          .map(({ permission, weight }) => ({
            ...common,
            authorizing_account: permission,
            weight,
            threshold,
          })),
      ];
    }),
  );
  return { accounts: found };
}

/** Returns those of the available keys that must sign a transaction. */
export function getRequiredKeys(chain: Chain, request: NodeRequest) {
  const available = new Set(request.list<string>('available_keys').map(parsePublicKey));
  const { actions = [] } = request.body.transaction as {
    actions?: { authorization: PermissionLevel[] }[];
  };
  const required = actions.flatMap(({ authorization }) =>
    authorization.flatMap((level) => {
      // Every declared level must be satisfied by the available keys, and the first that is not
      // ends the request. An empty list would still pass this test, since only a missing result
      // counts as failure.
      const keys = keysFor(chain.storage, level, available);
      if (keys) return keys;
      throw new ChainError(
        'unsatisfied_authorization',
        `transaction declares authority '${JSON.stringify(level)}', but does not have signatures for it.`,
      );
    }),
  );
  // Several actions often need the same key. The `Set` keeps its first occurrence and the order.
  return { required_keys: [...new Set(required)].map(legacyKey) };
}

export function getControlledAccounts(chain: Chain, request: NodeRequest) {
  const controlling = request.string('controlling_account');
  // Finds direct control only, through any permission and regardless of weight and threshold. An
  // account appears once even if several of its permissions match.
  const controlled = chain.storage
    .allAccounts()
    .filter(({ permissions }) =>
      Object.values(permissions).some(({ authority }) =>
        authority.accounts.some(({ permission }) => permission.actor === controlling),
      ),
    );
  return { controlled_accounts: controlled.map(({ name }) => name) };
}

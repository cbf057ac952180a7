import type { Authority, ChainAccount } from '@libs/chain-api/nodeClient';
import type { PlainAction } from '@libs/chain-api/transactions';
import { base58 } from '@scure/base';
import { RSA_PUSHER_PERM_ACCOUNT } from '@/services/networks/endpoints';
import type { DecodedKey, WaKeyRecord } from '@/types/accounts';
import {
  RSA_CODE_PERM,
  RSA_CODE_PERM_PARENT,
  RSA_PUSHER_PERM,
  RSA_PUSHER_PERM_ACCOUNT_PERM,
  RSA_PUSHER_PERM_PARENT,
  SYSTEM_CONTRACT,
  SYSTEM_DELETE_AUTH_ACTION,
  SYSTEM_LINK_AUTH_ACTION,
  SYSTEM_UNLINK_AUTH_ACTION,
  SYSTEM_UPDATEAUTH_ACTION,
  WA_CONTRACT,
  WA_CONTRACT_CREDS_CREATE_ACTION,
  WA_CONTRACT_CREDS_DELETE_ACTION,
  WA_CONTRACT_EXEC_ACTION,
  WA_CONTRACT_PERM,
  WA_PERM,
  WA_PERM_PARENT,
} from '@/types/contractNames';
import { deepCopy } from './deepCopy';
import { type Authorization, createActionWith } from './ownAction';

// The actions that add and remove the credentials of an account: passkeys, RSA keys and Ethereum keys. The
// chain itself checks the signatures of passkeys ("PUB_WA_…"), which belong to a permission of the account.
// For RSA and Ethereum keys the credentials contract checks the signatures and then acts for the account.
// Only `RSA_PUSHER_PERM_ACCOUNT` may send it these signatures.

const WA_PREFIX = 'PUB_WA_';
const CHECKSUM_LENGTH = 4;

const isCheckedByContract = ({ isRsa, isEth }: Pick<DecodedKey, 'isRsa' | 'isEth'>) =>
  isRsa || isEth;

const authorityOf = ({ permissions }: ChainAccount, permission: string): Authority | undefined => {
  const found = permissions.find(({ perm_name }) => perm_name === permission);
  return found && deepCopy(found.required_auth);
};

const isContractEntry = ({ permission }: Authority['accounts'][number]): boolean =>
  permission.actor === WA_CONTRACT && permission.permission === WA_CONTRACT_PERM;

const compare = (a: string, b: string): number => (a < b ? -1 : Number(a > b));

/** Compares two keys in the order that the chain requires. Passkeys are compared by their bytes. */
function compareKeys(a: string, b: string): number {
  if (a.includes(WA_PREFIX) && b.includes(WA_PREFIX)) {
    const bytesOfB = bytesOf(b);
    for (const [i, byte] of bytesOf(a).entries()) {
      const difference = byte - (bytesOfB[i] ?? byte);
      if (difference !== 0) return difference;
    }
  }
  return compare(a, b);
}

const bytesOf = (key: string): Uint8Array =>
  base58.decode(key.replace(WA_PREFIX, '')).slice(0, -CHECKSUM_LENGTH);

/**
 * Throws if a permission that `generateActionsToAddAccountKey` changes contains anything but the user's own
 * keys and the credentials contract. The changed permission is signed as a whole, with everything that a node
 * has returned, so a malicious node could otherwise add a key.
 */
export async function requireOnlyOwnKeys(account: ChainAccount, ownKeys: string[]): Promise<void> {
  const { isAmongKeys } = await import('@libs/chain-api/antelope');
  const hasOnlyOwnKeys = ({ threshold, keys, accounts, waits }: Authority) =>
    threshold === 1 &&
    waits.length === 0 &&
    accounts.every(isContractEntry) &&
    keys.every(({ key, weight }) => weight === 1 && isAmongKeys(key, ownKeys));
  const changed = [WA_PERM, RSA_CODE_PERM].flatMap((name) => authorityOf(account, name) ?? []);
  if (!changed.every(hasOnlyOwnKeys))
    throw new Error('The new account has a key that is not yours');
}

export function generateActionsToAddAccountKey({
  key,
  keyName,
  authorization,
  chainInfo,
}: {
  key: DecodedKey;
  keyName: string;
  authorization: Authorization;
  /** The account according to a node. */
  chainInfo?: ChainAccount;
}): PlainAction[] {
  if (!chainInfo) throw new Error('Missing account data');
  const action = createActionWith(authorization);
  const account = authorization[0].actor;
  const actions = [
    action(WA_CONTRACT, WA_CONTRACT_CREDS_CREATE_ACTION, {
      account,
      key_name: keyName,
      credential_id: key.credentialId,
      key: {
        key: [key.type, key.serializedKey],
        user_presence: key.userPresence,
        rpid: key.rpid,
      },
    }),
  ];

  if (key.isEcc) {
    const auth = authorityOf(chainInfo, WA_PERM);
    if (!auth) throw new Error('Missing WA permission');
    if (auth.keys.some((entry) => entry.key === key.key)) return actions;
    auth.keys.push({ key: key.key, weight: 1 });
    auth.keys.sort((a, b) => compareKeys(a.key, b.key));
    const data = { account, permission: WA_PERM, parent: WA_PERM_PARENT, auth };
    actions.push(action(SYSTEM_CONTRACT, SYSTEM_UPDATEAUTH_ACTION, data));
  } else if (isCheckedByContract(key)) {
    const auth = authorityOf(chainInfo, RSA_CODE_PERM);
    if (!auth) throw new Error('Missing RSA/ETH Code permission');
    if (!auth.accounts.some(isContractEntry)) {
      const permission = { actor: WA_CONTRACT, permission: WA_CONTRACT_PERM };
      auth.accounts.push({ permission, weight: 1 });
      auth.accounts.sort(
        ({ permission: a }, { permission: b }) =>
          compare(a.actor, b.actor) || compare(a.permission, b.permission),
      );
      const data = { account, permission: RSA_CODE_PERM, parent: RSA_CODE_PERM_PARENT, auth };
      actions.push(action(SYSTEM_CONTRACT, SYSTEM_UPDATEAUTH_ACTION, data));
    }
    if (!authorityOf(chainInfo, RSA_PUSHER_PERM)) {
      const pusher = { actor: RSA_PUSHER_PERM_ACCOUNT, permission: RSA_PUSHER_PERM_ACCOUNT_PERM };
      actions.push(
        action(SYSTEM_CONTRACT, SYSTEM_UPDATEAUTH_ACTION, {
          account,
          permission: RSA_PUSHER_PERM,
          parent: RSA_PUSHER_PERM_PARENT,
          auth: {
            threshold: 1,
            keys: [],
            accounts: [{ permission: pusher, weight: 1 }],
            waits: [],
          },
        }),
        action(SYSTEM_CONTRACT, SYSTEM_LINK_AUTH_ACTION, {
          account,
          code: WA_CONTRACT,
          type: WA_CONTRACT_EXEC_ACTION,
          requirement: RSA_PUSHER_PERM,
        }),
      );
    }
  }
  return actions;
}

export function generateActionsToDeleteAccountKey({
  waKey,
  authorization,
  chainInfo,
  allWaKeys,
}: {
  waKey: WaKeyRecord;
  authorization: Authorization;
  chainInfo?: ChainAccount;
  /** All credentials of the account, including the one to remove. */
  allWaKeys: readonly WaKeyRecord[];
}): PlainAction[] {
  if (!chainInfo) throw new Error('Missing account data');
  const action = createActionWith(authorization);
  const account = authorization[0].actor;
  const actions: PlainAction[] = [];

  const { key, user_presence, rpid } = waKey.key;
  // The type is empty if only the permission contains the key. Then there is no credential to delete.
  if (key[0]) {
    const data = { account, key: { key, user_presence, rpid } };
    actions.push(action(WA_CONTRACT, WA_CONTRACT_CREDS_DELETE_ACTION, data));
  }

  const isWebAuthn = waKey.fullKey.includes(WA_PREFIX);
  if (isWebAuthn && waKey.isAccountPerm) {
    const auth = authorityOf(chainInfo, WA_PERM);
    if (!auth || auth.keys.length <= 1) {
      throw new Error('Must have atleast more than one key to delete one');
    }
    auth.keys = auth.keys.filter((entry) => entry.key !== waKey.fullKey);
    const data = { account, permission: WA_PERM, parent: WA_PERM_PARENT, auth };
    actions.push(action(SYSTEM_CONTRACT, SYSTEM_UPDATEAUTH_ACTION, data));
  }

  // The contract must be able to act for the account while another RSA or Ethereum key is left.
  const isLastCheckedByContract = allWaKeys.filter(isCheckedByContract).length <= 1;
  if (!isWebAuthn && isCheckedByContract(waKey) && isLastCheckedByContract) {
    const auth = authorityOf(chainInfo, RSA_CODE_PERM);
    if (auth) {
      if (auth.keys.length + auth.accounts.length <= 1) {
        throw new Error(
          'Must have atleast one key or account in permissions to delete Windows or Ethereum contract auth',
        );
      }
      auth.accounts = auth.accounts.filter((entry) => !isContractEntry(entry));
      const data = { account, permission: RSA_CODE_PERM, parent: RSA_CODE_PERM_PARENT, auth };
      actions.push(action(SYSTEM_CONTRACT, SYSTEM_UPDATEAUTH_ACTION, data));
    }
    if (authorityOf(chainInfo, RSA_PUSHER_PERM)) {
      actions.push(
        action(SYSTEM_CONTRACT, SYSTEM_UNLINK_AUTH_ACTION, {
          account,
          code: WA_CONTRACT,
          type: WA_CONTRACT_EXEC_ACTION,
        }),
        action(SYSTEM_CONTRACT, SYSTEM_DELETE_AUTH_ACTION, {
          account,
          permission: RSA_PUSHER_PERM,
        }),
      );
    }
  }
  return actions;
}

/*
 * Lets an account run transactions that are signed with an RSA key or an Ethereum wallet.
 * `createcred` stores a key with a nonce of 0. `exec` finds that key, compares the nonce, checks
 * the signature with `isSignedBy`, raises the nonce, checks the listed permissions and runs the
 * inner actions for the account. The signed digest covers the packed transaction and the nonce, so
 * signer and contract must build exactly the same bytes.
 */
import { createPublicKey, verify } from 'node:crypto';
import { secp256k1 } from '@noble/curves/secp256k1.js';
import { keccak_256 } from '@noble/hashes/sha3.js';
import { type ActionContext, action, Contract } from '../contract';
import { check } from '../errors';
import { nameToKey } from '../names';
import { type RecordOf, Struct, Variant } from '../schema';
import { sha256 } from '../signatures';
import { table } from '../table';
import { packTransaction, permissionLevel, transaction } from './transaction';

/** The public key of a device or of an outside wallet. Its `bytes` are hexadecimal. */
const credentialKey = new Struct('credential_key', {
  key: new Variant('credential_public_key', {
    ecc_public_key: 'bytes',
    rsa_public_key: new Struct('rsa_public_key', { modulus: 'bytes', exponent: 'bytes' }),
    /** An address without the leading "0x". */
    eth_public_key: 'bytes',
  }),
  user_presence: 'uint8',
  rpid: 'string',
});

/**
 * An Ethereum signature uses only `signature`; the other two fields matter for RSA keys.
 */
const assertion = new Struct('assertion', {
  auth_data: 'bytes',
  client_json: 'string',
  signature: 'bytes',
});

type CredentialKey = RecordOf<(typeof credentialKey)['fields']>;

export const credentials = table(
  'credentials',
  new Struct('credential', {
    index: 'uint64',
    account: 'name',
    key_name: 'string',
    key: credentialKey,
    credential_id: 'string',
    /**
     * The number of transactions that the key has signed for this contract. Each signature includes this
     * number, so that it works only once.
     */
    nonce: 'uint64',
  }),
  ({ index }) => BigInt(index),
  { indexes: [({ account }) => nameToKey(account)] },
);

/**
 * Compares the type and value of the key as JSON text. `user_presence` and `rpid` play no part, so
 * the same key with another `rpid` counts as the same credential.
 */
function findCredential({ self, rows }: ActionContext, account: string, key: CredentialKey) {
  const wanted = JSON.stringify(key.key);
  return rows(credentials, self).find(
    (row) => row.account === account && JSON.stringify(row.key.key) === wanted,
  );
}

export const webauthnContract = new Contract(
  {
    createcred: action(
      { account: 'name', key_name: 'string', key: credentialKey, credential_id: 'string' },
      (context, { account, key_name, key, credential_id }) => {
        context.requireAuthority(account);
        check(!findCredential(context, account, key), 'credential already exists');
        // Takes the last row's index plus 1, or 1 for an empty table. This relies on `rows`
        // returning the rows in ascending order of index.
        const index = Number(context.rows(credentials, context.self).at(-1)?.index ?? 0) + 1;
        const row = { index, account, key_name, key, credential_id, nonce: 0 };
        context.put(credentials, context.self, row, account);
      },
    ),

    deletecred: action({ account: 'name', key: credentialKey }, (context, { account, key }) => {
      context.requireAuthority(account);
      const credential = findCredential(context, account, key);
      check(credential, 'credential does not exist');
      context.remove(credentials, context.self, BigInt(credential.index));
    }),

    /** Runs a transaction that is signed with a type of key that the chain itself does not support. */
    exec: action(
      {
        account: 'name',
        key: credentialKey,
        nonce: 'uint64',
        permissions: [permissionLevel],
        signature: assertion,
        trx: transaction,
      },
      (context, { account, key, nonce, permissions, signature, trx }) => {
        const credential = findCredential(context, account, key);
        check(credential, 'credential does not exist');
        // Compares text, because a 64-bit number can arrive as a number or as a string.
        check(String(credential.nonce) === String(nonce), 'invalid nonce');
        // The signer must append the nonce in this form, as eight bytes with the lowest first: 1
        // becomes 01 00 00 00 00 00 00 00.
        const nonceBytes = Buffer.alloc(8);
        nonceBytes.writeBigUInt64LE(BigInt(nonce));
        const digest = sha256(packTransaction(trx), nonceBytes);
        check(isSignedBy(key, signature, digest), 'invalid signature');
        // Raised before the inner actions run, so that they already meet the new nonce.
        const next = { ...credential, nonce: Number(nonce) + 1 };
        context.put(credentials, context.self, next);

        const accountPermissions = context.storage.account(account)?.permissions;
        for (const { actor, permission } of permissions) {
          // A listed permission must name this contract's "eosio.code" among its accounts. A
          // permission that does not exist gives `undefined` and fails the check as well.
          const mayAct = accountPermissions?.[permission]?.authority.accounts.some(
            (entry) =>
              entry.permission.actor === context.self &&
              entry.permission.permission === 'eosio.code',
          );
          check(actor === account && mayAct, `missing authority of ${actor}@${permission}`);
        }
        for (const inner of trx.actions) {
          const data = context.decodeData(inner.account, inner.name, inner.data);
          context.runAction(inner.account, inner.name, data, account);
        }
      },
    ),
  },
  [credentials],
);

function isSignedBy(
  { key }: CredentialKey,
  { auth_data, client_json, signature }: RecordOf<(typeof assertion)['fields']>,
  digest: Uint8Array,
): boolean {
  const signatureBytes = Buffer.from(signature, 'hex');
  const [type, value] = key;
  if (type === 'eth_public_key') {
    // The recovered address is in lower case, whereas a stored one may contain capitals.
    return ethereumSigner(signatureBytes, digest) === value.toLowerCase();
  }
  if (type !== 'rsa_public_key') return false;
  const { challenge } = JSON.parse(client_json);
  // The RSA signature covers `client_json`, not the digest itself. Without this comparison, a
  // signature for one transaction would also fit another.
  if (challenge !== Buffer.from(digest).toString('base64url')) return false;
  const toBase64Url = (hex: string) => Buffer.from(hex, 'hex').toString('base64url');
  const jwk = { kty: 'RSA', n: toBase64Url(value.modulus), e: toBase64Url(value.exponent) };
  // Hashes the JSON text as received. Parsing and writing it again could change spaces or order,
  // and the signature would no longer match.
  const message = Buffer.concat([Buffer.from(auth_data, 'hex'), sha256(client_json)]);
  return verify('sha256', message, createPublicKey({ key: jwk, format: 'jwk' }), signatureBytes);
}

/** Returns the address that has signed the digest as a personal message. */
function ethereumSigner(signature: Uint8Array, digest: Uint8Array): string {
  // The prefix contains the length as decimal text, which is "32" for a SHA-256 digest.
  const prefix = Buffer.from(`\x19Ethereum Signed Message:\n${digest.length}`);
  const hash = keccak_256(Buffer.concat([prefix, digest]));
  // Wallets write the recovery value as 27 or 28, or as 0 or 1. The remainder maps both forms to 0
  // or 1.
  const recovery = (signature[64] ?? 0) % 27;
  // Ethereum puts the recovery byte last, but the library expects it first.
  const recovered = Uint8Array.of(recovery, ...signature.subarray(0, 64));
  // The hash is already final; without `prehash: false` the library would hash it again and
  // recover a different key.
  const key = secp256k1.recoverPublicKey(recovered, hash, { prehash: false });
  // An address is the last 20 bytes of the hash of the uncompressed key. That key has 65 bytes,
  // and the first only marks the format, so it is left out of the hash.
  const point = secp256k1.Point.fromBytes(key).toBytes(false);
  return Buffer.from(keccak_256(point.subarray(1)).subarray(12)).toString('hex');
}

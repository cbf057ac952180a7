/*
 * Tests the "webauthn" contract on a whole chain, from registering a key to the changed token
 * balance. Both tests pass a public key and a signing function to `expectPayments`, which signs
 * the same payment for the nonces 0 and 1. It then checks that a signature fits one nonce only,
 * cannot be used again, and moves 100 NVX when it is accepted.
 */
import { constants, generateKeyPairSync, sign } from 'node:crypto';
import { Serializer, Transaction } from '@wharfkit/antelope';
import { Wallet } from 'ethers';
import { beforeEach, expect, test } from 'vitest';
import { Clock } from '../../clock';
import { symbolToKey } from '../amounts';
import type { Chain } from '../chain';
import { norvixNetworks } from '../networks';
import { sha256 } from '../signatures';
import { accounts, tokenContract } from './token';

let chain: Chain;

beforeEach(() => {
  // A new chain for each test resets nonces and balances, which the fixed numbers below depend on.
  chain = norvixNetworks(new Clock()).norvix;
  // Lets the contract, and nobody else, act for dana.
  const webauthn = { permission: { actor: 'webauthn', permission: 'eosio.code' }, weight: 1 };
  // The contract's weight of 1 reaches the threshold alone. `exec` looks for this entry before it
  // acts for dana.
  const auth = { threshold: 1, keys: [], accounts: [webauthn], waits: [] };
  const data = { account: 'dana', permission: 'active', parent: 'owner', auth };
  chain.execute('eosio', 'updateauth', data, 'dana');
});

const dana = [{ actor: 'dana', permission: 'active' }];
/**
 * The transfer's data is packed with the token contract's own ABI, because a transaction carries
 * it as bytes and `exec` unpacks it again.
 */
const payment = Transaction.from({
  expiration: '2030-01-01T00:00:00',
  ref_block_num: 0,
  ref_block_prefix: 0,
  actions: [
    {
      account: 'eosio.token',
      name: 'transfer',
      authorization: dana,
      data: Serializer.encode({
        object: { from: 'dana', to: 'bruno', quantity: '100.0000 NVX', memo: '' },
        type: 'transfer',
        abi: tokenContract.abi,
      }),
    },
  ],
});

/** Returns the digest that the key has to sign for the payment with this nonce. */
const digestOf = (nonce: number) =>
  sha256(Serializer.encode({ object: payment }).array, Uint8Array.of(nonce, 0, 0, 0, 0, 0, 0, 0));

async function expectPayments(
  publicKey: [type: string, value: unknown],
  signDigest: (digest: Uint8Array) => Promise<object> | object,
) {
  const key = { key: publicKey, user_presence: 1, rpid: 'wallet.example' };
  const credential = { account: 'dana', key_name: 'Laptop', key, credential_id: 'aa' };
  chain.execute('webauthn', 'createcred', credential, 'dana');
  const exec = (nonce: number, signature: object) => {
    // The contract receives the transaction as a plain object and packs it itself. The result must
    // match the bytes hashed in `digestOf`, or no signature would fit.
    const trx = Serializer.objectify(payment);
    const data = { account: 'dana', key, nonce, permissions: dana, signature, trx };
    chain.execute('webauthn', 'exec', data, 'dana');
  };
  const balance = () => chain.row('eosio.token', accounts, symbolToKey('NVX'), 'dana')?.balance;

  // The two digests differ only in the eight nonce bytes after the payment, which start with 0 or
  // 1.
  const firstSignature = await signDigest(digestOf(0));
  const secondSignature = await signDigest(digestOf(1));
  // The nonce 0 is the expected one, so this call gets as far as the signature check. The failure
  // must not use up the nonce, as the next call needs it.
  expect(() => exec(0, secondSignature)).toThrow('invalid signature');
  exec(0, firstSignature);
  // dana starts with 1500 NVX, and each accepted payment takes 100.
  expect(balance()).toBe('1400.0000 NVX');
  // The stored nonce is 1 by now, so the repeated call already fails before its signature is
  // checked.
  expect(() => exec(0, firstSignature)).toThrow('invalid nonce');
  exec(1, secondSignature);
  expect(balance()).toBe('1300.0000 NVX');
}

test('an Ethereum wallet can pay through the contract, and each signature works once', () => {
  const wallet = Wallet.createRandom();
  // The contract expects hexadecimal without "0x", hence both calls of `slice(2)`. `signMessage`
  // adds the personal message prefix, which the contract adds as well.
  return expectPayments(
    ['eth_public_key', wallet.address.slice(2).toLowerCase()],
    async (digest) => ({
      auth_data: '',
      client_json: '',
      signature: (await wallet.signMessage(digest)).slice(2),
    }),
  );
});

test('a device with an RSA key can pay through the contract, and each signature works once', () => {
  const { publicKey, privateKey } = generateKeyPairSync('rsa', { modulusLength: 2048 });
  const { n = '', e = '' } = publicKey.export({ format: 'jwk' });
  // A JWK holds its numbers as base64url, while the contract's `bytes` fields are hexadecimal.
  const hex = (base64: string) => Buffer.from(base64, 'base64url').toString('hex');
  return expectPayments(['rsa_public_key', { modulus: hex(n), exponent: hex(e) }], (digest) => {
    const challenge = Buffer.from(digest).toString('base64url');
    // The challenge ties this JSON text to the digest. The contract decodes nothing but compares
    // the base64url text.
    const client_json = JSON.stringify({ type: 'webauthn.get', challenge });
    const authData = Buffer.alloc(37);
    // `sign` hashes this message once more, so the JSON text is hashed twice and the authenticator
    // data once.
    const message = Buffer.concat([authData, sha256(client_json)]);
    const key = { key: privateKey, padding: constants.RSA_PKCS1_PADDING };
    const signature = sign('sha256', message, key).toString('hex');
    return { auth_data: authData.toString('hex'), client_json, signature };
  });
});

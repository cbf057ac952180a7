/*
 * Checks how the chain judges pushed transactions: a transfer that succeeds, a list of refusals,
 * storage quotas, permissions and WebAuthn signatures. `signActions` builds the transactions,
 * `push` sends them through the node's `push_transaction` call, and the tests look at the response
 * and at balances read straight from the chain. Setup steps use `chain.execute`, which takes an
 * account name instead of signatures. Clock and chain are new for each test, so no test depends on
 * another's transfers.
 */
import { generateKeyPairSync, sign } from 'node:crypto';
import { deflateSync } from 'node:zlib';
import { Bytes, KeyType, PublicKey, Signature } from '@wharfkit/antelope';
import { beforeEach, expect, test } from 'vitest';
import { Clock } from '../clock';
import { seeds } from '../seeds';
import type { ActionCall } from './actions';
import { symbolToKey } from './amounts';
import type { Chain } from './chain';
import { accounts } from './contracts/token';
import { norvixNetworks } from './networks';
import { callNode } from './node/node';
import { signActions } from './signActions';
import { sha256 } from './signatures';
import type { PackedTransaction } from './transactions';
import { addAccount } from './users';

let clock: Clock;
let chain: Chain;

beforeEach(() => {
  clock = new Clock();
  chain = norvixNetworks(clock).norvix;
});

const alice = [{ actor: 'alice', permission: 'active' }];
/**
 * The sender in the data stays alice even when `authorization` names somebody else, which is how a
 * transfer without her authority is made.
 */
const transfer = (quantity = '1.0000 NVX', to = 'bruno', authorization = alice): ActionCall => ({
  contract: 'eosio.token',
  name: 'transfer',
  data: { from: 'alice', to, quantity, memo: '' },
  authorization,
});
const signed = (...actions: ActionCall[]) => signActions(chain, actions, [seeds.alice.privateKey]);
const balance = (owner: string, symbol = 'NVX', contract = 'eosio.token') =>
  chain.row(contract, accounts, symbolToKey(symbol), owner)?.balance;

interface NodeResponse {
  processed?: { block_num: number };
  error?: { code: number; name: string; details: { message: string }[] };
}

const push = (packed: PackedTransaction) => {
  const { status, body } = callNode(chain, '/v1/chain/push_transaction', packed);
  const { processed, error } = body as NodeResponse;
  const reason = error?.details[0]?.message;
  return { status, processed, code: error?.code, errorName: error?.name, reason };
};

test('a signed transfer changes both balances and appears in both histories', () => {
  const data = { from: 'bruno', to: 'dana', quantity: '12.5000 NVX', memo: 'for Monday' };
  const authorization = [{ actor: 'bruno', permission: 'active' }];
  const pay = { ...transfer(), data, authorization };
  const packed = signActions(chain, [pay], [seeds.bruno.privateKey]);
  // The signature covers the uncompressed bytes, so compressing them after signing leaves it
  // valid.
  const packed_trx = deflateSync(Buffer.from(packed.packed_trx, 'hex')).toString('hex');

  expect([balance('bruno'), balance('dana')]).toEqual(['6000.0000 NVX', '1500.0000 NVX']);
  const { status, processed } = push({ ...packed, compression: 'zlib', packed_trx });
  expect(status).toBe(202);
  expect([balance('bruno'), balance('dana')]).toEqual(['5987.5000 NVX', '1512.5000 NVX']);

  const newest = chain.executedActions.at(-1);
  const receivers = ['eosio.token', 'bruno', 'dana'];
  expect(newest).toMatchObject({ block: processed?.block_num, data, receivers });
  expect(chain.history('bruno').at(-1)).toBe(newest);
  expect(chain.history('dana').at(-1)).toBe(newest);
  // Another copy of the network is not affected.
  expect(norvixNetworks(clock).norvix.history('dana').at(-1)).not.toEqual(newest);
});

test('invalid transactions are refused with the error codes of a real chain, and change nothing', () => {
  const { alice: aliceSeed, bruno: brunoSeed } = seeds;
  const asBruno = [{ actor: 'bruno', permission: 'active' }];
  const signedBy = (keys: string[], options?: Parameters<typeof signActions>[3]) =>
    signActions(chain, [transfer()], keys, options);
  // This one has to be accepted first, so that pushing it again is a duplicate. Its quantity of
  // 0.0001 keeps it different from the default transfer in the cases below.
  const sent = signed(transfer('0.0001 NVX'));
  expect(push(sent).status).toBe(202);
  // 70,000 blocks back is too far for a 16-bit reference: the same low 16 bits belong to the block
  // 4,464 behind the head, whose prefix is another one. A wrong chain id changes the digest, so a
  // different key is recovered from the signature, and the refusal is the same as for a wrong key.
  const cases: [PackedTransaction, status: number, code: number, reason: string][] = [
    [sent, 409, 3040008, 'duplicate transaction'],
    [signedBy([aliceSeed.privateKey], { expiresIn: -1 }), 500, 3040005, 'expired transaction'],
    [signedBy([aliceSeed.privateKey], { expiresIn: 3660 }), 500, 3040006, 'too far in the future'],
    [
      signedBy([aliceSeed.privateKey], { blocksBehind: 70_000 }),
      500,
      3040007,
      'reference block did not match',
    ],
    [
      signedBy([aliceSeed.privateKey], { chainId: '1'.repeat(64) }),
      401,
      3090003,
      'does not have signatures',
    ],
    [signedBy([brunoSeed.privateKey]), 401, 3090003, 'does not have signatures'],
    [signedBy([]), 401, 3090003, 'provided keys []'],
    [signedBy([aliceSeed.privateKey, brunoSeed.privateKey]), 500, 3090002, 'irrelevant signatures'],
    [
      signedBy([aliceSeed.privateKey, aliceSeed.privateKey]),
      500,
      3090001,
      'more than one signature',
    ],
    [{ ...sent, packed_trx: '00ff' }, 500, 3010010, 'Invalid packed transaction'],
    [
      signActions(chain, [transfer('1.0000 NVX', 'carol', asBruno)], [brunoSeed.privateKey]),
      500,
      3090004,
      'missing authority of alice',
    ],
    [signed(transfer('99999.0000 NVX')), 500, 3050003, 'overdrawn balance'],
    [signed(transfer('1.00 NVX')), 500, 3050003, 'symbol precision mismatch'],
    [signed(transfer('0.0000 NVX')), 500, 3050003, 'must transfer positive quantity'],
    [signed(transfer('1.0000 GOLD')), 500, 3050003, 'unable to find key'],
    [signed(transfer('1.0000 NVX', 'nobody')), 500, 3050003, 'to account does not exist'],
    [signed({ ...transfer(), authorization: [] }), 500, 3040003, 'at least one authorization'],
    // The first action alone would succeed.
    [signed(transfer(), transfer('99999.0000 NVX')), 500, 3050003, 'overdrawn balance'],
  ];

  // Taken after the accepted transfer above. The number of executed actions would also reveal a
  // refused transaction that left an action behind.
  const state = () => [balance('alice'), balance('bruno'), chain.executedActions.length];
  const before = state();
  for (const [packed, status, code, reason] of cases) {
    expect(push(packed)).toMatchObject({ status, code, reason: expect.stringContaining(reason) });
  }
  expect(state()).toEqual(before);
});

test('with full storage a token cannot be sent to a new holder, until more storage is bought', () => {
  const send = (to = 'nora') => {
    const data = { from: 'felix', to, quantity: '5.000000 XUSDC', memo: '' };
    const authorization = [{ actor: 'felix', permission: 'active' }];
    const pay = { contract: 'xtokens', name: 'transfer', data, authorization };
    return push(signActions(chain, [pay], [seeds.felix.privateKey]));
  };
  // A recipient who already has the token needs no new storage.
  expect(send('bruno').status).toBe(202);
  // Nora has no XUSDC row yet. The new row is charged to felix, the sender, and would take him
  // over his quota.
  expect(send()).toMatchObject({ status: 500, code: 3080001 });
  expect(send().reason).toMatch(
    /^account felix has insufficient ram; needs \d+ bytes has \d+ bytes$/,
  );
  expect(balance('nora', 'XUSDC', 'xtokens')).toBeUndefined();

  const order = { payer: 'felix', receiver: 'felix', bytes: 1000 };
  chain.execute('eosio', 'buyrambytes', order, 'felix');
  expect(send().status).toBe(202);
  expect(balance('nora', 'XUSDC', 'xtokens')).toBe('5.000000 XUSDC');
});

test('thresholds, weights, other accounts and linked permissions decide who can sign', () => {
  const { dana, danasOwner, alice: aliceSeed, bruno: brunoSeed, carol } = seeds;
  const key = ({ publicKey }: { publicKey: string }, weight = 1) => ({ key: publicKey, weight });
  const update = (permission: string, parent: string, auth: object) =>
    chain.execute('eosio', 'updateauth', { account: 'dana', permission, parent, auth }, 'dana');
  const emptyAuthority = { keys: [], accounts: [], waits: [] };
  const payWith = (permission: string, ...signers: { privateKey: string }[]) => {
    const data = { from: 'dana', to: 'nora', quantity: '1.0000 NVX', memo: '' };
    const action = { ...transfer(), data, authorization: [{ actor: 'dana', permission }] };
    // Otherwise some of these transactions would be duplicates.
    clock.advance(1000);
    return push(
      signActions(
        chain,
        [action],
        signers.map(({ privateKey }) => privateKey),
      ),
    ).errorName;
  };

  expect(payWith('active', dana)).toBeUndefined();
  // The declared permission's own authority has to be satisfied. The owner's key does not count
  // for "active", though owner is its parent; it works when the action declares "owner", as in the
  // next line.
  expect(payWith('active', danasOwner)).toBe('unsatisfied_authorization');
  expect(payWith('owner', danasOwner)).toBeUndefined();

  // Two keys of weight one are enough, and so is carol's account with weight two.
  const keys = [key(aliceSeed), key(brunoSeed)].sort((a, b) => (a.key < b.key ? -1 : 1));
  const accounts = [{ permission: { actor: 'carol', permission: 'active' }, weight: 2 }];
  // With threshold 2, alice's key alone gives 1 and is refused, both keys give 1 + 1 = 2, and
  // carol's account gives 2 at once. Alice's signature next to carol's is then superfluous, and a
  // superfluous signature makes the whole transaction fail.
  update('active', 'owner', { ...emptyAuthority, threshold: 2, keys, accounts });
  expect(payWith('active', aliceSeed)).toBe('unsatisfied_authorization');
  expect(payWith('active', aliceSeed, brunoSeed)).toBeUndefined();
  expect(payWith('active', carol)).toBeUndefined();
  expect(payWith('active', carol, aliceSeed)).toBe('tx_irrelevant_sig');

  update('payments', 'active', { ...emptyAuthority, threshold: 1, keys: [key(dana)] });
  // The key satisfies "payments", but a transfer needs "active" by default, and a child permission
  // cannot stand in for its parent. The link below lowers the requirement for this one action.
  expect(payWith('payments', dana)).toBe('irrelevant_auth_exception');
  const link = { account: 'dana', code: 'eosio.token', type: 'transfer', requirement: 'payments' };
  chain.execute('eosio', 'linkauth', link, 'dana');
  expect(payWith('payments', dana)).toBeUndefined();
  // A single key of weight 1 can never reach threshold 2, so the permission would be unusable.
  // `execute` throws here, where `push` would return an error response.
  expect(() =>
    update('active', 'owner', { ...emptyAuthority, threshold: 2, keys: [key(aliceSeed)] }),
  ).toThrow('Invalid authority');
});

test('a WebAuthn signature is valid only for the transaction that it was made for', () => {
  const origin = 'https://wallet.example';
  const { publicKey, privateKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  const { x = '', y = '' } = publicKey.export({ format: 'jwk' });
  // The compressed form of a P-256 point: 2 for an even y or 3 for an odd one, followed by the 32
  // bytes of x.
  const point = [
    2 + ((Buffer.from(y, 'base64url').at(-1) ?? 0) & 1),
    ...Buffer.from(x, 'base64url'),
  ];
  const host = Buffer.from(new URL(origin).hostname);
  // The recovered key must equal this one byte for byte. So the presence byte 1 has to agree with
  // the flags in `authenticate`, and the host with the origin there.
  const walletKey = new PublicKey(KeyType.WA, Bytes.from([...point, 1, host.length, ...host]));
  addAccount(chain, 'wanda', String(walletKey));
  chain.execute('eosio.token', 'transfer', { ...transfer().data, to: 'wanda' }, 'alice');

  const authenticate = (digest: Uint8Array): string => {
    // Flag 1 says that a user was present; the other four bytes are the signature counter, here 7.
    // With the 32 bytes of the host's hash that makes 37, which fits in a one-byte length.
    const flagsAndCounter = [1, 0, 0, 0, 7];
    const authenticatorData = Buffer.from([...sha256(host), ...flagsAndCounter]);
    const challenge = Buffer.from(digest).toString('base64url');
    const clientData = Buffer.from(JSON.stringify({ type: 'webauthn.get', challenge, origin }));
    // `sign` hashes this message once more, which gives the digest that `recoverKey` rebuilds from
    // the two parts.
    const message = Buffer.concat([authenticatorData, sha256(clientData)]);
    // This encoding gives r and s as 64 plain bytes instead of DER, so that one leading byte makes
    // up the 65 bytes of the signature.
    const pair = sign('sha256', message, { key: privateKey, dsaEncoding: 'ieee-p1363' });
    // A varuint32 in two bytes, enough for lengths up to 16,383. The 115 bytes here give 0xf3 and
    // 0x00: the low seven bits are 115, the high bit announces another byte, and that one adds
    // nothing.
    const clientDataLength = [0x80 | (clientData.length & 0x7f), clientData.length >> 7];
    const parts = [
      authenticatorData.length,
      ...authenticatorData,
      ...clientDataLength,
      ...clientData,
    ];
    // Two public keys match the signature. Browsers do not say which one is right, so both are tried.
    const candidates = [31, 32].map(
      (first) => new Signature(KeyType.WA, Bytes.from([first, ...pair, ...parts])),
    );
    const matching = candidates.find((signature) => {
      const r1 = new Signature(KeyType.R1, Bytes.from(signature.data.array.slice(0, 65)));
      return Buffer.from(r1.recoverDigest(sha256(message)).data.array).equals(Buffer.from(point));
    });
    return String(matching);
  };
  const spend: ActionCall = {
    ...transfer(),
    data: { from: 'wanda', to: 'alice', quantity: '0.5000 NVX', memo: '' },
    authorization: [{ actor: 'wanda', permission: 'active' }],
  };
  const unsigned = signActions(chain, [spend], []);
  const bytes = Buffer.from(unsigned.packed_trx, 'hex');
  // The same digest as `signingDigest` computes: chain id, transaction, and 32 zero bytes in place
  // of a hash, since there are no context-free data.
  const digest = sha256(Buffer.from(chain.chainId, 'hex'), bytes, new Uint8Array(32));

  // A genuine signature for another digest fails at the challenge, before a key is recovered. The
  // refusal does not use the transaction up: the same bytes are accepted next with the right
  // signature.
  expect(push({ ...unsigned, signatures: [authenticate(sha256('another'))] })).toMatchObject({
    reason: 'Wrong webauthn challenge, digest mismatch',
  });
  expect(push({ ...unsigned, signatures: [authenticate(digest)] }).status).toBe(202);
  expect(balance('wanda')).toBe('0.5000 NVX');
});

import { deflateRawSync } from 'node:zlib';
import {
  Base64u,
  PlaceholderAuth,
  SigningRequest,
  type SigningRequestCreateArguments,
} from '@wharfkit/signing-request';
import { expect, test } from 'vitest';
import { checkRequest, decodeLink } from './decodeLink';

const network = { scheme: 'norvix', chainId: 'ab'.repeat(32) };
const action = (account: string, name: string) => ({
  account,
  name,
  authorization: [PlaceholderAuth],
  data: '00',
});
const harmless = action('game', 'linkauth');

const link = (args: SigningRequestCreateArguments, scheme = 'norvix:') =>
  SigningRequest.createSync({ chainId: network.chainId, ...args }).encode(false, false, scheme);
const compressed = (bytes: Uint8Array) =>
  `norvix:${Base64u.encode(Buffer.concat([Buffer.of(0x82), bytes]))}`;
const read = (uri: string) => checkRequest(decodeLink(uri, network), network);

const code = { ...action('eosio', 'setcode'), data: '00'.repeat(300_000) };
const good = link({ action: harmless });
const deflated = deflateRawSync(decodeLink(good, network).getData());

test('a link is read with and without slashes and compression', () => {
  for (const uri of [good, good.replace(':', '://'), compressed(deflated)]) read(uri);
  read(link({ action: code }));
});

test.each([
  ['nothing', '', 'No handleable URI'],
  ['another scheme', link({ action: harmless }, 'esr:'), 'Scheme must be norvix or norvix-dev'],
  ['the test network', link({ action: harmless }, 'norvix-dev:'), 'Invalid Network'],
  ['another chain', link({ action: harmless, chainId: 'cd'.repeat(32) }), 'Invalid Network'],
  ['any chain', link({ action: harmless, chainId: null }), 'Multichain not supported'],
  ['new keys', link({ actions: [harmless, action('eosio', 'updateauth')] }), 'Blacklisted Action'],
  ['a linked permission', link({ action: action('eosio', 'linkauth') }), 'Blacklisted Action'],
  ['a new credential', link({ action: action('webauthn', 'createcred') }), 'Blacklisted Action'],
  ['a lost credential', link({ action: action('webauthn', 'deletecred') }), 'Blacklisted Action'],
  ['a hidden transaction', link({ action: action('webauthn', 'exec') }), 'Blacklisted Action'],
  ['a log-in in disguise', link({ action: action('', 'identity') }), 'Blacklisted Action'],
  ['no action', link({ actions: [] }), 'cannot show'],
  ['a delay', link({ transaction: { actions: [harmless], delay_sec: 9 } }), 'cannot show'],
  [
    'actions without a row',
    link({ transaction: { actions: [harmless], context_free_actions: [harmless] } }),
    'cannot show',
  ],
  ['too many actions', link({ actions: Array(101).fill(harmless) }), 'too large'],
  [
    'too many signers',
    link({ action: { ...harmless, authorization: Array(30_000).fill(PlaceholderAuth) } }),
    'too large',
  ],
  [
    'too much info',
    link({
      action: harmless,
      info: Object.fromEntries(Array.from({ length: 10_000 }, (_, key) => [key, ''])),
    }),
    'too large',
  ],
  ['too much data', link({ action: { ...harmless, data: '00'.repeat(100_000) } }), 'too large'],
  ['a bomb', compressed(deflateRawSync(Buffer.alloc(20_000_000))), 'too large'],
  ['only a scheme', 'norvix', 'damaged'],
  ['a foreign character', `${good.slice(0, 70)}!${good.slice(71)}`, 'damaged'],
  ['a cut one', good.slice(0, 60), 'damaged'],
  ['a cut compressed one', compressed(deflated.subarray(0, 20)), 'damaged'],
])('refuses %s', (_, uri, reason) => {
  expect(() => read(uri)).toThrow(reason);
});

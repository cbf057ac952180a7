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
/** Only the system contract's action of this name is blacklisted. */
const harmless = action('game', 'linkauth');

const compress = false;
const slashes = false;
const link = (args: SigningRequestCreateArguments, scheme = 'norvix:') =>
  SigningRequest.createSync({ chainId: network.chainId, ...args }).encode(
    compress,
    slashes,
    scheme,
  );
/** Returns a link with these compressed bytes. The first byte says that they are compressed. */
const compressedLink = (bytes: Uint8Array) =>
  `norvix:${Base64u.encode(Buffer.concat([Buffer.of(0x82), bytes]))}`;
const readLink = (uri: string) => checkRequest(decodeLink(uri, network), network);

const largeContract = { ...action('eosio', 'setcode'), data: '00'.repeat(300_000) };
const validLink = link({ action: harmless });
const deflated = deflateRawSync(decodeLink(validLink, network).getData());

test('accepts links with and without slashes and compression, and large contracts', () => {
  for (const uri of [validLink, validLink.replace(':', '://'), compressedLink(deflated)]) {
    readLink(uri);
  }
  readLink(link({ action: largeContract }));
});

test.each([
  ['an empty link', '', 'No handleable URI'],
  ['an unknown scheme', link({ action: harmless }, 'esr:'), 'Scheme must be norvix or norvix-dev'],
  ['the scheme of the test network', link({ action: harmless }, 'norvix-dev:'), 'Invalid Network'],
  [
    'the id of another chain',
    link({ action: harmless, chainId: 'cd'.repeat(32) }),
    'Invalid Network',
  ],
  [
    'a request for any chain',
    link({ action: harmless, chainId: null }),
    'Multichain not supported',
  ],
  [
    'a change of keys',
    link({ actions: [harmless, action('eosio', 'updateauth')] }),
    'Blacklisted Action',
  ],
  [
    'a change of the permission for an action',
    link({ action: action('eosio', 'linkauth') }),
    'Blacklisted Action',
  ],
  ['a new credential', link({ action: action('webauthn', 'createcred') }), 'Blacklisted Action'],
  [
    'the removal of a credential',
    link({ action: action('webauthn', 'deletecred') }),
    'Blacklisted Action',
  ],
  [
    'a transaction that the credentials contract would execute',
    link({ action: action('webauthn', 'exec') }),
    'Blacklisted Action',
  ],
  [
    'a log-in in the form of a transaction',
    link({ action: action('', 'identity') }),
    'Blacklisted Action',
  ],
  ['a transaction without actions', link({ actions: [] }), 'cannot show'],
  [
    'a delayed transaction',
    link({ transaction: { actions: [harmless], delay_sec: 9 } }),
    'cannot show',
  ],
  [
    'context-free actions, which have no row on the sheet',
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
    'too many placeholders in the callback',
    link({ action: harmless, callback: `https://shop.example/${'{{req}}'.repeat(21)}` }),
    'too large',
  ],
  [
    'a callback that is much longer than the link',
    link({ action: harmless, callback: `https://shop.example/${'a'.repeat(400_000)}` }),
    'too large',
  ],
  [
    'too many info entries',
    link({
      action: harmless,
      info: Object.fromEntries(Array.from({ length: 10_000 }, (_, key) => [key, ''])),
    }),
    'too large',
  ],
  [
    'an action with too much data',
    link({ action: { ...harmless, data: '00'.repeat(100_000) } }),
    'too large',
  ],
  [
    'compressed data that expand to 20 MB',
    compressedLink(deflateRawSync(Buffer.alloc(20_000_000))),
    'too large',
  ],
  ['a scheme without a request', 'norvix', 'damaged'],
  ['an invalid character', `${validLink.slice(0, 70)}!${validLink.slice(71)}`, 'damaged'],
  ['a truncated link', validLink.slice(0, 60), 'damaged'],
  ['a truncated compressed link', compressedLink(deflated.subarray(0, 20)), 'damaged'],
])('refuses %s', (_, uri, reason) => {
  expect(() => readLink(uri)).toThrow(reason);
});

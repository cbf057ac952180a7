/*
 * Tests what the request and row schemas accept, convert and refuse. `signed` builds a valid
 * signed request around one action, and the tests vary one part of it at a time, so that a refusal
 * can be traced to that part. `check` returns either the parsed value or the error messages, which
 * lets one comparison cover both outcomes, while `refuses` serves cases where the message does not
 * matter.
 */
import { describe, expect, it } from 'vitest';
import type { z } from 'zod';
import { getOhlcvParser as clientOhlcvParser } from '../chain-api/schemas';
import { accountParser } from './chainSchemas';
import {
  dbMarketParser,
  getLeaderboardParser,
  getOhlcvParser,
  getOpenOrdersParser,
} from './dexSchemas';
import { getHistoryActionsParser } from './historySchemas';
import { generateAddressBodyParser, tavroTransactionParser, withdrawBodyParser } from './schemas';

/** Returns the parsed value, or the messages if the value does not fit the schema. */
function check(schema: z.ZodType, value: unknown): unknown {
  // `safeParse` reports a failure as a value instead of throwing. Comparing the whole list of
  // messages also shows that there was no further error.
  const result = schema.safeParse(value);
  return result.success ? result.data : result.error.issues.map(({ message }) => message);
}

const refuses = (schema: z.ZodType, value: unknown) => !schema.safeParse(value).success;

const signer = { actor: 'alice', permission: 'active' };

/**
 * `action` is spread after the default authorization, so a test can replace it, for example with
 * an empty list. `rest` adds fields beside the transaction, such as the coin or the quote.
 */
function signed(action: object, rest: object) {
  return {
    signer,
    signatures: ['SIG_K1_1'],
    transaction: {
      expiration: '2024-01-01T00:00:00',
      ref_block_num: 1,
      ref_block_prefix: 2,
      max_net_usage_words: 0,
      max_cpu_usage_ms: 0,
      delay_sec: 0,
      context_free_actions: [],
      transaction_extensions: [],
      actions: [{ authorization: [signer], ...action }],
    },
    ...rest,
  };
}

const identityProof = {
  account: 'norvix.wrap',
  name: 'generateauth',
  data: { time: '2024-01-01T00:00:00.000', norvixAccount: 'alice' },
};
const wallet = { coin: 'BTC', wallet: 'BTC' };

it('accepts only valid or empty account names', () => {
  // A name has up to 12 characters of 5 bits each, which leaves 4 of 64 bits for a 13th. That last
  // character can therefore be no higher than j.
  for (const name of ['', 'eosio.token', 'a'.repeat(13), `${'z'.repeat(12)}j`]) {
    expect(accountParser.parse(name)).toBe(name);
  }
  // Covers a capital, the digits 0 and 6 outside the range 1 to 5, a 13th character beyond j, a
  // 14th character and a space.
  for (const name of ['Alice', 'alice0', 'alice6', `${'z'.repeat(12)}k`, 'a'.repeat(14), 'a b']) {
    expect(refuses(accountParser, name), name).toBe(true);
  }
});

describe('a deposit-address request', () => {
  it('keeps exactly the fields that the server reads', () => {
    const request = signed(identityProof, wallet);
    // The round trip through JSON imitates a request that was sent as text. The added `note` must
    // be gone after parsing.
    const stored = JSON.parse(JSON.stringify({ ...request, note: 'x' }));
    expect(generateAddressBodyParser.parse(stored)).toEqual(request);
  });

  it('may contain serialised data only if its action is executed with a passkey', () => {
    // Only the transaction is taken from this result; it becomes the inner transaction of the
    // passkey action below.
    const { transaction } = signed({ ...identityProof, data: '00ff' }, {});
    const request = signed(
      {
        account: 'webauthn',
        name: 'exec',
        data: {
          account: 'alice',
          key: { key: ['PUB_WA_1'], user_presence: 1, rpid: 'example.com' },
          nonce: 1,
          permissions: [signer],
          signature: { auth_data: 'a', client_json: 'b', signature: 'c' },
          trx: transaction,
        },
      },
      wallet,
    );
    expect(generateAddressBodyParser.parse(request)).toEqual(request);
    // The same serialised data is refused when its action stands directly in the signed
    // transaction.
    expect(
      refuses(generateAddressBodyParser, signed({ ...identityProof, data: '00ff' }, wallet)),
    ).toBe(true);
  });

  it('must have exactly one signature and exactly one action, which proves the identity', () => {
    const request = signed(identityProof, wallet);
    const { transaction } = request;
    const [action] = transaction.actions;
    // Each body differs from the valid request in one respect: the number of signatures or
    // actions, the contract, the authorization, or the missing wallet.
    const faulty = [
      { ...request, signatures: ['SIG_K1_1', 'SIG_K1_2'] },
      { ...request, transaction: { ...transaction, actions: [] } },
      { ...request, transaction: { ...transaction, actions: [action, action] } },
      signed({ ...identityProof, account: 'other' }, wallet),
      signed({ ...identityProof, authorization: [] }, wallet),
      signed(identityProof, { coin: 'BTC' }),
    ];
    for (const body of faulty) expect(refuses(generateAddressBodyParser, body)).toBe(true);
  });
});

it('accepts a withdrawal only if the user sends it to the account of the bridge', () => {
  const transfer = (from: string, to: string) =>
    signed(
      { account: 'xtokens', name: 'transfer', data: { from, to, quantity: '1.0 X', memo: '' } },
      { quoteId: 'q' },
    );
  expect(check(withdrawBodyParser, transfer('alice', 'norvix.wrap'))).toMatchObject({
    quoteId: 'q',
  });
  // The receiver is right here, but the bridge is also the sender. This is refused with the same
  // message as the schema uses for the receiver.
  expect(check(withdrawBodyParser, transfer('norvix.wrap', 'norvix.wrap'))).toEqual([
    'norvix.wrap must be receiver',
  ]);
  expect(refuses(withdrawBodyParser, transfer('alice', 'bob'))).toBe(true);
});

describe('fields of DEX requests', () => {
  const orders = (fields: object) => check(getOpenOrdersParser, { account: 'alice', ...fields });
  const leaders = (fields: object) =>
    check(getLeaderboardParser, { market_ids: 1, from: 'a', to: 'b', ...fields });

  it('have default values', () => {
    // The absent list of ids becomes an empty list, so readers need no check for undefined.
    expect(orders({})).toEqual({ account: 'alice', offset: 0, limit: 100, ordinal_order_ids: [] });
    expect(leaders({})).toMatchObject({ market_ids: [1], exclude_zero_fee: true });
  });

  it('can be strings instead of numbers, booleans and lists', () => {
    // The offset has no lower bound, so "-5" passes as -5, unlike a limit, which must be above 0.
    expect(orders({ limit: '50', offset: '-5', ordinal_order_ids: 'x' })).toMatchObject({
      limit: 50,
      offset: -5,
      ordinal_order_ids: ['x'],
    });
    expect(orders({ ordinal_order_ids: '' })).toMatchObject({ ordinal_order_ids: [] });
    // The text 'false' has to become false; a plain conversion to a boolean would make it true, as
    // it is not empty.
    expect(leaders({ market_ids: ['1', 2], exclude_zero_fee: 'false' })).toMatchObject({
      market_ids: [1, 2],
      exclude_zero_fee: false,
    });
  });

  it('include a limit with a maximum, which the error names', () => {
    const candles = { interval: '1D', from: 'a', to: 'b', symbol: 'NVX_QVB' };
    // The two schemas share the default of 500 but not the maximum, so each is tested with its
    // own: 2001 fails for the first and 1001 for the second.
    for (const [schema, max] of [
      [getOhlcvParser, 2000],
      [clientOhlcvParser, 1000],
    ] as const) {
      const message = [`Limit must be between 0 and ${max}`];
      expect(check(schema, candles)).toEqual({ ...candles, limit: 500 });
      expect(check(schema, { ...candles, limit: max })).toEqual({ ...candles, limit: max });
      expect(check(schema, { ...candles, limit: max + 1 })).toEqual(message);
      // Zero itself is refused, although the message says "between 0 and": the lower bound is
      // exclusive.
      expect(check(schema, { ...candles, limit: 0 })).toEqual(message);
    }
  });

  it('are refused if they are missing, empty or invalid', () => {
    // An empty list passes the type check and is refused by the later check of its length, hence
    // the custom message.
    expect(leaders({ market_ids: [] })).toEqual(['Must provide atleast one market ID']);
    expect(refuses(getLeaderboardParser, { from: 'a', to: 'b' })).toBe(true);
    expect(
      refuses(getLeaderboardParser, { market_ids: 1, from: 'a', to: 'b', exclude_zero_fee: 'no' }),
    ).toBe(true);
    expect(check(getHistoryActionsParser, { account: '' })).toEqual(['account is required']);
  });
});

it('accepts absent and null fields, and refuses wrong types', () => {
  const transaction = {
    id: '1',
    wallet: 'w',
    value: 1,
    valueString: '1',
    address: 'a',
    type: 'send',
    state: 's',
    confirmations: 0,
    hash: 'h',
  };
  // An explicit null must stay null in the result and not be dropped or replaced.
  for (const more of [{}, { blockHash: null }, { blockHash: 'b', blockHeight: 5 }]) {
    expect(check(tavroTransactionParser, { ...transaction, ...more })).toEqual({
      ...transaction,
      ...more,
    });
  }
  expect(refuses(tavroTransactionParser, { ...transaction, type: 'swap' })).toBe(true);
  // NaN has the JavaScript type number, so this shows that the schema checks more than `typeof`.
  expect(refuses(tavroTransactionParser, { ...transaction, value: Number.NaN })).toBe(true);
  // `shape` gives access to the schema of one field, which avoids building a complete row. Text is
  // refused because `z.date()` does not convert.
  expect(dbMarketParser.shape.created_at.safeParse('2024-01-01').success).toBe(false);
});

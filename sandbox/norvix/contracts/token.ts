/*
 * Implements tokens whose amounts are stored as text, such as "1.0000 NVX", and calculated as
 * bigint units. `issue` and `transfer` look up the token with `findToken`, make their checks, and
 * then move units with `changeBalance`. Issuing raises the supply and the issuer's balance by the
 * same amount, while a transfer subtracts from one balance what it adds to another. `open` and
 * `close` create and remove balance rows that hold zero.
 */
import { formatAmount, MAX_UNITS, parseAmount, symbolToKey } from '../amounts';
import { type ActionContext, action, Contract } from '../contract';
import { check } from '../errors';
import { Struct } from '../schema';
import { table } from '../table';

/**
 * The key leaves out the precision, so one symbol cannot stand for two tokens with different
 * decimals.
 */
const keyOf = (asset: string) => symbolToKey(parseAmount(asset).symbol);

/** The balances. The scope is the owner. */
export const accounts = table(
  'accounts',
  new Struct('account', { balance: 'asset' }),
  ({ balance }) => keyOf(balance),
);

/** The supply of each token. The scope is its symbol. */
export const stat = table(
  'stat',
  new Struct('currency_stats', { supply: 'asset', max_supply: 'asset', issuer: 'name' }),
  ({ supply }) => keyOf(supply),
);

/**
 * Counts UTF-8 bytes, not characters: 200 times "é" is 400 bytes and fails.
 */
const checkMemo = (memo: string) =>
  check(Buffer.byteLength(memo) <= 256, 'memo has more than 256 bytes');

/** Finds the token of a quantity; throws `missingMessage` if it does not exist. */
function findToken(
  { row }: ActionContext,
  quantity: string,
  missingMessage = 'unable to find key',
) {
  // A wrong precision is reported in the result instead of thrown, so that each action can place
  // this error in its own order of checks.
  const { symbol, precision, units } = parseAmount(quantity);
  const token = row(stat, symbol, symbolToKey(symbol));
  check(token, missingMessage);
  return {
    token,
    units,
    symbol,
    hasRightPrecision: precision === parseAmount(token.supply).precision,
  };
}

/**
 * Adds a quantity to a balance, or subtracts it if `sign` is negative. Afterwards `payer` pays for the
 * storage of the balance; but if an existing balance grows, its payer stays the same.
 */
function changeBalance(
  context: ActionContext,
  owner: string,
  quantity: string,
  sign: 1n | -1n,
  payer: string,
) {
  // The caller must have checked the precision before, since units of different precisions cannot
  // be added, and the new balance is written with the precision of `quantity`.
  const { row, put } = context;
  const amount = parseAmount(quantity);
  const before = row(accounts, owner, symbolToKey(amount.symbol));
  // Only an addition may start without a row; it then counts from 0.
  check(before || sign > 0n, 'no balance object found');
  // Subtracting "2.5000 NVX" from "15.0000 NVX" gives 150,000 - 25,000 = 125,000 units, written as
  // "12.5000 NVX".
  const units = (before ? parseAmount(before.balance).units : 0n) + sign * amount.units;
  // A balance of exactly 0 is allowed and keeps its row until `close` removes it.
  check(units >= 0n, 'overdrawn balance');
  check(units <= MAX_UNITS, 'addition overflow');
  put(
    accounts,
    owner,
    { balance: formatAmount({ ...amount, units }) },
    before && sign > 0n ? undefined : payer,
  );
}

export const tokenContract = new Contract(
  {
    create: action({ issuer: 'name', maximum_supply: 'asset' }, (context, data) => {
      const { symbol, units, precision } = parseAmount(data.maximum_supply);
      context.requireAuthority(context.self);
      check(units > 0n, 'max-supply must be positive');
      check(!context.row(stat, symbol, symbolToKey(symbol)), 'token with symbol already exists');
      // The supply of zero takes its precision from the maximum. Later checks compare quantities
      // with the precision of this field.
      const supply = formatAmount({ units: 0n, precision, symbol });
      const row = { supply, max_supply: data.maximum_supply, issuer: data.issuer };
      context.put(stat, symbol, row, context.self);
    }),

    issue: action({ to: 'name', quantity: 'asset', memo: 'string' }, (context, data) => {
      const missingMessage = 'token with symbol does not exist, create token before issue';
      const { token, units, symbol, hasRightPrecision } = findToken(
        context,
        data.quantity,
        missingMessage,
      );
      // New tokens reach other accounts only by a transfer from the issuer.
      check(data.to === token.issuer, 'tokens can only be issued to issuer account');
      context.requireAuthority(token.issuer);
      checkMemo(data.memo);
      check(units > 0n, 'must issue positive quantity');
      check(hasRightPrecision, 'symbol precision mismatch');
      const supply = parseAmount(token.supply);
      // With a maximum of 1000 and a supply of 900, up to 100 can still be issued, and exactly 100
      // passes.
      const available = parseAmount(token.max_supply).units - supply.units;
      check(units <= available, 'quantity exceeds available supply');
      const newSupply = formatAmount({ ...supply, units: supply.units + units });
      context.put(stat, symbol, { ...token, supply: newSupply }, context.self);
      changeBalance(context, token.issuer, data.quantity, 1n, token.issuer);
    }),

    transfer: action(
      { from: 'name', to: 'name', quantity: 'asset', memo: 'string' },
      (context, { from, to, quantity, memo }) => {
        check(from !== to, 'cannot transfer to self');
        context.requireAuthority(from);
        check(context.isAccount(to), 'to account does not exist');
        const { units, hasRightPrecision } = findToken(context, quantity);
        context.notify(from);
        context.notify(to);
        check(units > 0n, 'must transfer positive quantity');
        check(hasRightPrecision, 'symbol precision mismatch');
        checkMemo(memo);
        // The two calls change different rows, because `from` and `to` were checked to differ.
        changeBalance(context, from, quantity, -1n, from);
        // If the receiver has no balance row yet, the sender pays for its storage, unless the
        // receiver has authorized the action too.
        changeBalance(context, to, quantity, 1n, context.hasAuthority(to) ? to : from);
      },
    ),

    open: action({ owner: 'name', symbol: 'symbol', ram_payer: 'name' }, (context, data) => {
      context.requireAuthority(data.ram_payer);
      check(context.isAccount(data.owner), 'owner account does not exist');
      // A symbol such as "4,NVX" splits into the precision "4" and the symbol "NVX".
      const [precision, symbol] = data.symbol.split(',') as [string, string];
      const token = context.row(stat, symbol, symbolToKey(symbol));
      check(token, 'symbol does not exist');
      check(parseAmount(token.supply).precision === Number(precision), 'symbol precision mismatch');
      // Opening a balance twice is no error, and the existing amount stays as it is.
      if (context.row(accounts, data.owner, symbolToKey(symbol))) return;
      const balance = formatAmount({ units: 0n, precision: Number(precision), symbol });
      context.put(accounts, data.owner, { balance }, data.ram_payer);
    }),

    close: action({ owner: 'name', symbol: 'symbol' }, (context, data) => {
      context.requireAuthority(data.owner);
      const key = symbolToKey(data.symbol.split(',')[1] ?? '');
      const row = context.row(accounts, data.owner, key);
      check(row, 'Balance row already deleted or never existed.');
      // Removing a row that still holds units would destroy them while the supply still counts
      // them.
      const isEmpty = parseAmount(row.balance).units === 0n;
      check(isEmpty, 'Cannot close because the balance is not zero.');
      context.remove(accounts, data.owner, key);
    }),
  },
  [accounts, stat],
);

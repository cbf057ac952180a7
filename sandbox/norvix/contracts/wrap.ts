import { createHash } from 'node:crypto';
import { action, Contract } from '../contract';
import { check } from '../errors';
import { nameToKey } from '../names';
import { Struct } from '../schema';
import { table } from '../table';

/** The deposit addresses of accounts on outside chains. */
export const addresses2 = table(
  'addresses2',
  new Struct('address', {
    index: 'uint64',
    account: 'name',
    /** The outside chain's display name: "Ethereum". */
    chain: 'string',
    /** The address, which may end in "?memo=" and a memo. */
    address: 'string',
    address_hash: 'string',
  }),
  ({ index }) => BigInt(index),
  {
    indexes: [
      ({ account }) => nameToKey(account),
      ({ address_hash }) => BigInt(`0x${address_hash.slice(0, 16)}`),
    ],
  },
);

/** The bridge. Tokens that are sent to its account are paid out on the chain that the memo names. */
export const wrapContract = new Contract(
  {
    /** An action that is signed but never executed: it proves the signer's identity to a service. */
    generateauth: action({ time: 'string', norvixAccount: 'name' }, (context, { norvixAccount }) =>
      context.requireAuthority(norvixAccount),
    ),

    saveaddress2: action(
      { account: 'name', chain: 'string', address: 'string' },
      (context, { account, chain, address }) => {
        context.requireAuthority(context.self);
        check(context.isAccount(account), 'account does not exist');
        const rows = context.rows(addresses2, context.self);
        const index = Number(rows.at(-1)?.index ?? 0) + 1;
        const address_hash = createHash('sha256').update(address).digest('hex');
        const row = { index, account, chain, address, address_hash };
        context.put(addresses2, context.self, row);
      },
    ),
  },
  [addresses2],
);

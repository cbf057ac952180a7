/*
 * Combines the permission and staking actions with `buyrambytes` into one contract, together with
 * the tables that belong to it. Buying storage runs a token transfer to "eosio.ram" and then
 * raises the receiver's quota.
 */
import { formatAmount } from '../amounts';
import { action, Contract } from '../contract';
import { check } from '../errors';
import { permissionActions } from './permissions';
import { globalState, resourcesRow, userres } from './resources';
import {
  delnvx,
  global4,
  globalsd,
  producers,
  refundsnvx,
  stakingActions,
  voters,
  votersnvx,
} from './staking';

/** The price of a byte of storage, in units of 0.0001 NVX. */
const STORAGE_PRICE = 10n;

/** The contract of "eosio": accounts, storage, staking and votes. */
export const systemContract = new Contract(
  {
    ...permissionActions,
    ...stakingActions,

    buyrambytes: action(
      { payer: 'name', receiver: 'name', bytes: 'uint32' },
      (context, { payer, receiver, bytes }) => {
        context.requireAuthority(payer);
        const account = context.storage.account(receiver);
        check(account, 'user must already exist to buy ram');
        check(bytes > 0, 'must purchase a positive amount');
        // The price is fixed, so 1024 bytes cost 10,240 units, or 1.0240 NVX.
        const units = BigInt(bytes) * STORAGE_PRICE;
        const quantity = formatAmount({ units, precision: 4, symbol: 'NVX' });
        const data = { from: payer, to: 'eosio.ram', quantity, memo: 'buy ram' };
        // The payment runs before the quota is raised, and the payer may differ from the receiver.
        context.runAction('eosio.token', 'transfer', data, payer);
        context.storage.setAccount({ ...account, quota: account.quota + bytes });
        // The quota is kept in the account and in its `userres` row, and both must get the same
        // sum.
        context.put(userres, receiver, resourcesRow(receiver, account.quota + bytes));
      },
    ),
  },
  [delnvx, refundsnvx, votersnvx, voters, producers, globalsd, global4, globalState, userres],
);

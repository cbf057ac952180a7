/*
 * Checks `dangersOf` with single actions of the system contract, where the warning depends on who
 * pays and who receives.
 */
import { expect, test } from 'vitest';
import { dangersOf } from './dangersOf';

const warningFor = (name: string, data: Record<string, unknown>) =>
  dangersOf([{ account: 'eosio', name, authorization: [], data }]);

test('the sheet warns of coins that become storage or a stake of somebody else', () => {
  const quant = '5000.0000 NVX';
  expect(warningFor('buyram', { payer: 'alice', receiver: 'anna', quant })).toMatch(
    'take your coins',
  );
  expect(warningFor('buyram', { payer: 'alice', receiver: 'alice', quant })).toBe('');
  // `delegatebw` names the giver `from`, whereas `buyram` names it `payer`.
  expect(warningFor('delegatebw', { from: 'alice', receiver: 'anna' })).toMatch('take your coins');
});

import {
  APIClient,
  APIError,
  PrivateKey,
  SignedTransaction,
  Transaction,
} from '@wharfkit/antelope';
import { expect, test } from 'vitest';
import { SandboxControl } from '../control';
import { seeds } from '../seeds';

const { settings } = globalThis.walletPage ?? {};
const [node = ''] = settings?.norvix.norvix.nodes ?? [];
const control = new SandboxControl(new URL(node).origin);
const { chain } = new APIClient({ url: node, fetch }).v1;
const balance = (account: string) =>
  control.run<string>('norvix.balance', 'norvix', account, 'NVX');

async function pay(quantity: string): Promise<SignedTransaction> {
  const info = await chain.get_info();
  const { abi } = await chain.get_abi('eosio.token');
  const action = {
    account: 'eosio.token',
    name: 'transfer',
    authorization: [{ actor: 'bruno', permission: 'active' }],
    data: { from: 'bruno', to: 'dana', quantity, memo: '' },
  };
  // The transaction expires 120 seconds after the time of the head block.
  const header = info.getTransactionHeader(120);
  const transaction = Transaction.from({ ...header, actions: [action] }, abi);
  // The digest includes the chain id, so the signature is valid on this network only.
  const digest = transaction.signingDigest(info.chain_id);
  const signatures = [PrivateKey.from(seeds.bruno.privateKey).signDigest(digest)];
  return SignedTransaction.from({ ...transaction, signatures });
}

test('a common client library can read the chain and pay, and a reset undoes the payment', async () => {
  const account = await chain.get_account('alice');
  expect(String(account.core_liquid_balance)).toMatch(/^\d+\.\d{4} NVX$/);
  expect(account.getPermission('active').linked_actions).toEqual([]);

  // Otherwise the payment could be in the same block as the newest past transactions.
  await control.advance(1000);
  const sent = await pay('100.0000 NVX');
  const { processed } = await chain.push_transaction(sent);
  await control.advance(1000);
  const { transactions } = await chain.get_block(processed.block_num);
  // The block must hold the payment and nothing else.
  expect(transactions.map(({ id }) => String(id))).toEqual([String(sent.id)]);
  // dana starts with 1500 NVX from the past events, and the payment adds 100.
  expect(await balance('dana')).toBe('1600.0000 NVX');

  // The amount is far above the 8000 NVX that bruno was ever given. `catch` turns the rejection
  // into a value, so an accepted payment would fail the next check.
  const refusal = await chain.push_transaction(await pay('99999.0000 NVX')).catch((e) => e);
  expect(refusal).toBeInstanceOf(APIError);
  expect(refusal).toMatchObject({ code: 3050003, name: 'eosio_assert_message_exception' });

  await control.reset();
  expect(await balance('dana')).toBe('1500.0000 NVX');
});

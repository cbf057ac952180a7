/*
 * Describes a transaction as a value that an action can take as an argument, and packs such a
 * value into the binary form that signatures are made for.
 */
import { Serializer, Transaction } from '@wharfkit/antelope';
import { type RecordOf, Struct } from '../schema';

export const permissionLevel = new Struct('permission_level', {
  actor: 'name',
  permission: 'name',
});

/**
 * `data` stays packed because its layout depends on the contract and the action. Whoever runs the
 * action must decode it first, as `exec` does.
 */
const packedAction = new Struct('action', {
  account: 'name',
  name: 'name',
  authorization: [permissionLevel],
  data: 'bytes',
});

/** A transaction inside an action's data, for contracts that store or run transactions. */
export const transaction = new Struct('transaction', {
  expiration: 'time_point_sec',
  ref_block_num: 'uint16',
  ref_block_prefix: 'uint32',
  max_net_usage_words: 'varuint32',
  max_cpu_usage_ms: 'uint8',
  delay_sec: 'varuint32',
  context_free_actions: [packedAction],
  actions: [packedAction],
  transaction_extensions: [new Struct('extension', { type: 'uint16', data: 'bytes' })],
});

export const packTransaction = (value: RecordOf<(typeof transaction)['fields']>): Uint8Array =>
  Serializer.encode({ object: Transaction.from(value) }).array;

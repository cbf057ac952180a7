import type { Transaction } from '@wharfkit/antelope';

export interface PermissionLevel {
  actor: string;
  permission: string;
}

/** One action that the chain has executed. */
export interface ExecutedAction {
  /** The number of the action on the chain, from 1. */
  sequence: number;
  /** The time of its block, in milliseconds since the epoch. */
  time: number;
  block: number;
  /** The id of its transaction: 64 hexadecimal digits. */
  transaction: string;
  contract: string;
  name: string;
  /** The data as nodes write them: names and amounts ("1.0000 NVX") are strings. */
  data: Readonly<Record<string, unknown>>;
  authorization: readonly PermissionLevel[];
  /** The contract and all accounts that it notified. The action appears in their histories. */
  receivers: readonly string[];
}

export interface Transfer extends ExecutedAction {
  data: { from: string; to: string; quantity: string; memo: string };
}

/** Tells whether an action moved tokens. A transfer of NFTs has no quantity. */
export const isTransfer = (action: ExecutedAction): action is Transfer =>
  action.name === 'transfer' && 'quantity' in action.data;

export interface ActionCall {
  contract: string;
  name: string;
  data: Record<string, unknown>;
  authorization: readonly PermissionLevel[];
}

export interface SignedTransaction {
  id: string;
  transaction: Transaction;
  calls: ActionCall[];
  signatures: string[];
  /** The public keys that signed, in the order of the signatures. */
  keys: string[];
}

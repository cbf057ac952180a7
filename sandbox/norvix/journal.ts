import type { Transaction } from '@wharfkit/antelope';

export interface PermissionLevel {
  actor: string;
  permission: string;
}

/** One action that the chain has executed. */
export interface ExecutedAction {
  /** Counts the chain's actions from 1. */
  sequence: number;
  /** The time of its block, in milliseconds since the epoch. */
  time: number;
  block: number;
  /** The id of its transaction: 64 hexadecimal digits. */
  transaction: string;
  contract: string;
  name: string;
  /** As the nodes write it: names and amounts ("1.0000 NVX") are texts. */
  data: Readonly<Record<string, unknown>>;
  authorization: readonly PermissionLevel[];
  /** The contract, then every account it told: those whose history shows the action. */
  receivers: readonly string[];
}

export interface Transfer extends ExecutedAction {
  data: { from: string; to: string; quantity: string; memo: string };
}

/** Whether an action moved tokens (a transfer of NFTs has no quantity). */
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

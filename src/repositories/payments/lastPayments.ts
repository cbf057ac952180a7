import type { SignedTransaction } from '@libs/chain-api/nodeClient';

export interface LastPayment {
  signed: SignedTransaction;
  madeAt: number;
}

/**
 * The last Norvix payment for each purpose that was reported as made. This outlives the repositories, which are created
 * again when the user signs out or switches the network.
 */
export const lastPayments = new Map<string, LastPayment>();

import type { SignedTransaction } from '@libs/chain-api/nodeClient';
import { PaidEarlierError } from './payOnce';

export interface LastPayment {
  signed: SignedTransaction;
  madeAt: number;
}

/**
 * The last Norvix payment for each purpose that was reported as made. This outlives the repositories, which are created
 * again when the user signs out or switches the network.
 */
export const lastPayments = new Map<string, LastPayment>();

/** The network had lost an earlier payment that was reported as made, and has accepted it again now. */
export class PaymentRestoredError extends PaidEarlierError {}

import type { Chain } from '../norvix/chain';
import type { SignedTransaction } from '../norvix/journal';
import { checkProof, type Proof } from '../norvix/proofs';
import { membersOf } from './membersOf';
import { Refusal } from './refusal';

/** The proof in a request's body. */
export function proofIn(body: unknown): Proof {
  const { signatures, transaction, signer } = membersOf(body);
  const { actions } = membersOf(transaction);
  const { actor, permission } = membersOf(signer);
  if (Array.isArray(signatures) && signatures.length === 1 && Array.isArray(actions)) {
    if (actions.length === 1 && actor && permission) return body as Proof;
  }
  throw new Refusal('A signed transaction of one action is required', 'invalid_parameters');
}

/**
 * The account whose key signed the one action that proves this. A passkey's proof has that action
 * inside another one, so the transaction is tried out on a copy of the chain.
 */
export function provenAccount(chain: Chain, proof: Proof): string {
  const signed: SignedTransaction = checkProof(chain, proof);
  const { actions } = chain.copy(chain.now).executeSigned(signed);
  const isProof = actions.some(
    ({ contract, name, data }) =>
      contract === 'norvix.wrap' &&
      name === 'generateauth' &&
      data.norvixAccount === proof.signer.actor,
  );
  if (isProof) return proof.signer.actor;
  throw new Refusal('The signed transaction does not prove who you are', 'unauthorized', 401);
}

import type { SignedTransaction } from '../norvix/actions';
import type { Chain } from '../norvix/chain';
import { checkProof, type Proof } from '../norvix/proofs';
import { fieldsOf } from './fieldsOf';
import { Refusal } from './refusal';

/** Returns the proof in a request's body. Throws if there is none. */
export function readProof(body: unknown): Proof {
  const { signatures, transaction, signer } = fieldsOf(body);
  const { actions } = fieldsOf(transaction);
  const { actor, permission } = fieldsOf(signer);
  if (Array.isArray(signatures) && signatures.length === 1 && Array.isArray(actions)) {
    if (actions.length === 1 && actor && permission) return body as Proof;
  }
  throw new Refusal('A signed transaction of one action is required', 'invalid_parameters');
}

/**
 * Returns the account that has signed a proof, or throws. The transaction is executed on a copy of the
 * chain, because a passkey's transaction has the `generateauth` action inside another action.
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

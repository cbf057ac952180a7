import type { PermissionLevel } from '@libs/chain-api/transactions';
import { openSecureStore } from '@/platform/vault/secureStore';
import type { SuccessTransactData } from '@/types/repositories';

// An account requests deposit addresses from the bridge with a signed proof of its identity. The proof is
// stored, so that the user need not type the PIN again. It is stored as a secret, because the identity
// service accepts it for a log-in.

const proofs = () => openSecureStore({ service: 'norvix.deposit_proofs' });

/**
 * The key contains the network, because the test network has accounts of the same names but accepts no
 * signature for the main network.
 */
const keyOf = (network: string, { actor, permission }: PermissionLevel) =>
  `generateauth:${actor}:${permission}:${network}`;

/** Returns the stored proof. An unreadable one is removed and counts as absent. */
export async function loadDepositProof(
  network: string,
  signer: PermissionLevel,
): Promise<SuccessTransactData | undefined> {
  try {
    const json = await proofs().getItem(keyOf(network, signer));
    if (json === null) return undefined;
    const { generateAuthParser } = await import('@libs/bridge/schemas');
    const proof = JSON.parse(json);
    generateAuthParser.parse(proof);
    return proof;
  } catch {
    // The parser's own message could contain the proof.
    debug.error('Error while parse data');
    await removeDepositProof(network, signer);
    return undefined;
  }
}

/** Removes a stored proof. It never throws. */
export const removeDepositProof = (network: string, signer: PermissionLevel): Promise<void> =>
  proofs().removeItem(keyOf(network, signer)).catch(notRemoved);

export function saveDepositProof(network: string, proof: SuccessTransactData): void {
  proofs()
    .setItem(keyOf(network, proof.signer), JSON.stringify(proof))
    .catch((error) => debug.error('The deposit proof was not saved', error));
}

/** Removes the proofs of all accounts. It never throws. */
export async function forgetDepositProofs(): Promise<void> {
  try {
    for (const key of await proofs().getAllKeys()) await proofs().removeItem(key);
  } catch (error) {
    notRemoved(error);
  }
}

const notRemoved = (error: unknown) => debug.error('A deposit proof was not removed', error);

import type { PermissionLevel } from '@libs/chain-api/transactions';
import { openSecureStore } from '@/platform/vault/secureStore';
import type { SuccessTransactData } from '@/types/repositories';

// The signed proof with which an account asks the bridge for deposit addresses. It is kept to spare
// the PIN next time, and kept as a secret: the identity service takes the same proof for a log-in.

const proofs = () => openSecureStore({ service: 'norvix.deposit_proofs' });

/** The test network has accounts of the same names, and takes no signature of the other. */
const keyOf = (network: string, { actor, permission }: PermissionLevel) =>
  `generateauth:${actor}:${permission}:${network}`;

/** One that cannot be read is removed, and counts as absent. */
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
    // The parser's own message could quote the proof.
    debug.error('Error while parse data');
    await proofs().removeItem(keyOf(network, signer)).catch(notRemoved);
    return undefined;
  }
}

export function saveDepositProof(network: string, proof: SuccessTransactData): void {
  proofs()
    .setItem(keyOf(network, proof.signer), JSON.stringify(proof))
    .catch((error) => debug.error('The deposit proof was not saved', error));
}

/** Those of all accounts. It never fails. */
export async function forgetDepositProofs(): Promise<void> {
  try {
    for (const key of await proofs().getAllKeys()) await proofs().removeItem(key);
  } catch (error) {
    notRemoved(error);
  }
}

const notRemoved = (error: unknown) => debug.error('A deposit proof was not removed', error);

import type { SignedTransaction } from './nodeClient';
import { signingDigest } from './signingDigest';
import type { SignArguments, SignatureProvider } from './transactionApi';

/** Signs with keys that are in memory, such as those of an account that is being created. */
export class MemorySigner implements SignatureProvider {
  readonly #privateKeys: readonly string[];

  constructor(privateKeys: readonly string[]) {
    this.#privateKeys = privateKeys;
  }

  async getAvailableKeys(): Promise<string[]> {
    const { PrivateKey } = await import('./antelope');
    return this.#privateKeys.map((key) => String(PrivateKey.from(key).toPublic()));
  }

  async sign(args: SignArguments): Promise<SignedTransaction> {
    const { Checksum256, PrivateKey } = await import('./antelope');
    const digest = Checksum256.from(signingDigest(args));
    const keys = this.#privateKeys.map((key) => PrivateKey.from(key));
    const signatures = args.requiredKeys.map((required) => {
      const key = keys.find((privateKey) => privateKey.toPublic().equals(required));
      if (!key) throw new Error('No private key was found');
      return String(key.signDigest(digest));
    });
    const { serializedTransaction, serializedContextFreeData } = args;
    return { signatures, serializedTransaction, serializedContextFreeData };
  }
}

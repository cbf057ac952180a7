import { partial, string } from '@/lib/shape';
import { openSecureStore } from '@/platform/vault/secureStore';
import { isNorvixPubKey } from '@/services/keys/keyFormats';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import type { AddressRecord } from '@/services/keys/publicAddresses';

/**
 * Opens the store with the public addresses of each stored key, under the same name as the key. It is a
 * secure store, so that the addresses exist for as long as the keys, and because an extended public key
 * reveals a wallet's whole history. The user does not have to unlock it.
 */
const records = () => openSecureStore({ service: 'norvix.address_cache' });

const isAddressRecord = partial({
  nvx: string,
  evmAddress60: string,
  evmAddress194: string,
  xpubNvx: string,
  xpubAvax: string,
});

const isOfPhrase = (record?: AddressRecord) => record?.xpubNvx !== undefined;

/** Returns a record. A damaged one counts as absent, and is created again when its key is next read. */
async function readRecord(name: string): Promise<AddressRecord | undefined> {
  try {
    const record: unknown = JSON.parse((await records().getItem(name)) ?? 'null');
    return isAddressRecord(record) ? (record as AddressRecord) : undefined;
  } catch (error) {
    debug.error('Cached addresses cannot be read', error);
    return undefined;
  }
}

async function writeRecord(name: string, secret: string): Promise<void> {
  const cached = await readRecord(name);
  // Only the record of a private key is replaced, and only by that of a phrase, which has more addresses.
  if (isOfPhrase(cached) || (cached && !isMnemonicPhrase(secret))) return;
  const { publicAddressesOf } = await import('@/services/keys/publicAddresses');
  // A key on the curve R1 exists only on Norvix, and is stored under its public key.
  const record = secret.startsWith('PVT_R1_') ? { nvx: name } : publicAddressesOf(secret);
  await records().setItem(name, JSON.stringify(record));
}

let writing = Promise.resolve();

/** The public addresses of the wallets on this phone. */
export const CachedKeychain = {
  /**
   * Caches the addresses in the background: no log-in or signature waits for this, or fails because of it.
   */
  remember(name: string, secret: string): void {
    writing = writing
      .then(() => writeRecord(name, secret))
      // The reason is not logged, because it comes from parsing the secret and may contain it.
      .catch(() => debug.error('The addresses of a key were not cached'));
  },

  /**
   * Returns the Norvix public key of a stored secret. If the secret has another name, its public key is known
   * only after it has been unlocked.
   */
  async getPublicKey(name: string): Promise<string | undefined> {
    if (isNorvixPubKey(name)) return name;
    await writing;
    return (await readRecord(name))?.nvx;
  },

  /** Returns one record per wallet, even if several families of chains have stored its secret. */
  async getAllAddresses(): Promise<AddressRecord[]> {
    await writing;
    const names = await records().getAllKeys();
    const wallets = new Map<string | undefined, AddressRecord>();
    for (const record of await Promise.all(names.map(readRecord))) {
      if (record && !isOfPhrase(wallets.get(record.nvx))) wallets.set(record.nvx, record);
    }
    const all = [...wallets.values()];
    const ofPhrases = all.filter(isOfPhrase).map(({ evmAddress60 }) => evmAddress60);
    // A phrase's own EVM key may also be stored separately. The balance of that address must count only
    // once.
    return all.map((record) =>
      !isOfPhrase(record) && ofPhrases.includes(record.evmAddress60) ? { nvx: record.nvx } : record,
    );
  },
};

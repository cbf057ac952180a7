import { partial, string } from '@/lib/shape';
import { openSecureStore } from '@/platform/vault/secureStore';
import { isMnemonicPhrase } from '@/services/keys/mnemonic';
import type { AddressRecord } from '@/services/keys/publicAddresses';

/**
 * A record for each item of the key store, under the same name. It lies beside the keys so that it
 * lasts as long as they do, and because an extended public key shows a wallet's whole history.
 * Reading it asks the user nothing.
 */
const records = () => openSecureStore({ service: 'norvix.address_cache' });

const isRecord = partial({
  nvx: string,
  evmAddress60: string,
  evmAddress194: string,
  xpubNvx: string,
  xpubAvax: string,
});

const isOfPhrase = (record?: AddressRecord) => record?.xpubNvx !== undefined;

/** A damaged record counts as absent, and is made anew when its key is next opened. */
async function readRecord(name: string): Promise<AddressRecord | undefined> {
  try {
    const record: unknown = JSON.parse((await records().getItem(name)) ?? 'null');
    return isRecord(record) ? (record as AddressRecord) : undefined;
  } catch (error) {
    debug.error('Cached addresses cannot be read', error);
    return undefined;
  }
}

async function writeRecord(name: string, secret: string): Promise<void> {
  const cached = await readRecord(name);
  if (isOfPhrase(cached) || (cached && !isMnemonicPhrase(secret))) return;
  const { publicAddressesOf } = await import('@/services/keys/publicAddresses');
  // A key on the curve R1 exists on Norvix alone, and is stored under its public key.
  const record = secret.startsWith('PVT_R1_') ? { nvx: name } : publicAddressesOf(secret);
  await records().setItem(name, JSON.stringify(record));
}

let writing = Promise.resolve();

/** The public addresses of the wallets on this phone. */
export const CachedKeychain = {
  /** Works in the background: no log-in or signature waits for it, or fails with it. */
  remember(name: string, secret: string): void {
    writing = writing
      .then(() => writeRecord(name, secret))
      // Without the reason: it comes from what parses the secret, and may repeat it.
      .catch(() => debug.error('The addresses of a key were not cached'));
  },

  /** One record a wallet, although each family stores a secret under a name of its own. */
  async getAllAddresses(): Promise<AddressRecord[]> {
    await writing;
    const names = await records().getAllKeys();
    const wallets = new Map<string | undefined, AddressRecord>();
    for (const record of await Promise.all(names.map(readRecord))) {
      if (record && !isOfPhrase(wallets.get(record.nvx))) wallets.set(record.nvx, record);
    }
    const all = [...wallets.values()];
    const ofPhrases = all.filter(isOfPhrase).map(({ evmAddress60 }) => evmAddress60);
    // A phrase's own EVM key may be stored beside it. What lies at that address counts once.
    return all.map((record) =>
      !isOfPhrase(record) && ofPhrases.includes(record.evmAddress60) ? { nvx: record.nvx } : record,
    );
  },
};

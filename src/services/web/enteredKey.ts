import type { AuthRecord, WaKeyRecord } from '@/types/accounts';
import { ECC_VARIANT_TYPE } from '@/types/contractNames';

// The browser build keeps a typed key or phrase only in memory, until the page is closed or reloaded.
// The account lists it by its public key among its credential keys, and it signs like an ECC key.

export const enteredKeyRecord = (publicKey: string): WaKeyRecord => ({
  fullKey: publicKey,
  key: { key: [ECC_VARIANT_TYPE, ''], user_presence: 0, rpid: '' },
  isEcc: true,
  isAccountPerm: true,
});

export const isEnteredKey = ({ fullKey }: WaKeyRecord): boolean => /^PUB_[KR]1_/.test(fullKey);

/** Removes typed keys from an account that will be saved, since they are lost at a reload. */
export function withoutEnteredKeys(auth: AuthRecord): AuthRecord {
  const { selectedWaKey, waKeys, ...rest } = auth;
  return {
    ...rest,
    ...(selectedWaKey && !isEnteredKey(selectedWaKey) && { selectedWaKey }),
    ...(waKeys && { waKeys: waKeys.filter((key) => !isEnteredKey(key)) }),
  };
}

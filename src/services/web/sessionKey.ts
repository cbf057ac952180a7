import type { AuthRecord, WaKeyRecord } from '@/types/accounts';
import { ECC_VARIANT_TYPE } from '@/types/contractNames';

// In the browser build a key or phrase that was typed in stays in memory, under its public key. It
// stands among the account's credential keys, signs like an ECC one, and ends with the page.

export const sessionKeyRecord = (publicKey: string): WaKeyRecord => ({
  fullKey: publicKey,
  key: { key: [ECC_VARIANT_TYPE, ''], user_presence: 0, rpid: '' },
  isEcc: true,
  isAccountPerm: true,
});

export const isSessionKey = ({ fullKey }: WaKeyRecord): boolean => /^PUB_[KR]1_/.test(fullKey);

/** The account as it may be saved: after a reload nothing could sign with the key. */
export function withoutSessionKey(auth: AuthRecord): AuthRecord {
  const { selectedWaKey, waKeys, ...rest } = auth;
  return {
    ...rest,
    ...(selectedWaKey && !isSessionKey(selectedWaKey) && { selectedWaKey }),
    ...(waKeys && { waKeys: waKeys.filter((key) => !isSessionKey(key)) }),
  };
}

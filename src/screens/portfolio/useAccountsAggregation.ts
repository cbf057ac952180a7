import { useCallback, useEffect, useState } from 'react';
import { CachedKeychain } from '@/repositories/keychain/cachedKeychain';
import { type MultiChainWalletAddress, mapToMultiChainWalletAddress } from './messages';

async function loadAddresses(): Promise<MultiChainWalletAddress[]> {
  try {
    return (await CachedKeychain.getAllAddresses()).map(mapToMultiChainWalletAddress);
  } catch (error) {
    debug.error('Failed to load from native bridge:', error);
    return [];
  }
}

/** Loads the addresses of all wallets on this phone. */
export function useAccountsAggregation() {
  const [aggregatedAccounts, setAccounts] = useState<MultiChainWalletAddress[]>([]);
  const [isLoading, setLoading] = useState(true);

  const refresh = useCallback(async () => {
    setLoading(true);
    setAccounts(await loadAddresses());
    setLoading(false);
  }, []);
  useEffect(() => void refresh(), [refresh]);

  return { aggregatedAccounts, isLoading, refresh };
}

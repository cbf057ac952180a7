import { settings } from '@/settings/settings';
import { TAVRO_DAO_SYMBOL } from '@/types/chains';
import type { EvmTokenBalanceRecord } from '@/types/tokenLists';

/** Balances of zero for the main tokens of Tavro L2, used if the explorer does not list them. */
export const ERC_20_TOKEN_STUBS: Readonly<Record<string, EvmTokenBalanceRecord | undefined>> = {
  [TAVRO_DAO_SYMBOL]: {
    token: {
      address_hash: settings.bridge.tokenContracts['ZRD-TAVROL2'],
      decimals: '8',
      name: 'Tavro',
      symbol: TAVRO_DAO_SYMBOL,
    },
    value: '0',
  },
};

import { settings } from '@/settings/settings';
import { TAVRO_DAO_SYMBOL } from '@/types/chains';
import type { EvmTokenBalanceRecord } from '@/types/tokenLists';

/**
 * A balance of zero for the ERC-20 token of Tavro L2, by its symbol. It is used if the explorer lists no
 * balance of that token.
 */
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

/** Tells whether this is Tavro L2's own token. Anybody can create another one with the same name and symbol. */
export const isTavroDao = (contract = ''): boolean =>
  contract.toLowerCase() === settings.bridge.tokenContracts['ZRD-TAVROL2'].toLowerCase();

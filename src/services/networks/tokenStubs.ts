import { settings } from '@/settings/settings';
import { TAVRO_DAO_SYMBOL } from '@/types/chains';
import { ETokenType } from '@/types/enums';
import type { EvmTokenBalanceRecord } from '@/types/tokenLists';

/** Stand in for the main tokens of Tavro L2 that its explorer does not report for an address. */
export const ERC_20_TOKEN_STUBS: Readonly<Record<string, EvmTokenBalanceRecord | undefined>> = {
  [TAVRO_DAO_SYMBOL]: {
    token: {
      address_hash: settings.bridge.tokenContracts['ZRD-TAVROL2'],
      circulating_market_cap: null,
      decimals: '8',
      exchange_rate: null,
      icon_url: null,
      name: 'Tavro',
      symbol: TAVRO_DAO_SYMBOL,
      type: ETokenType.ERC20,
      volume_24h: null,
      holders: null,
      total_supply: null,
    },
    token_id: null,
    token_instance: null,
    value: '0',
  },
};

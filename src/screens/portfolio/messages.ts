import type { AddressRecord } from '@/services/keys/publicAddresses';
import type { PortfolioFilterState } from '@/store/portfolio/state';

export const EPortfolioMessageType = {
  // Messages from the page
  READY: 'READY',
  ACCOUNTS_SNAPSHOT: 'ACCOUNTS_SNAPSHOT',
  // Messages to the page
  INITIALIZE: 'INITIALIZE',
  SET_FILTERS: 'SET_FILTERS',
} as const;
export type EPortfolioMessageType =
  (typeof EPortfolioMessageType)[keyof typeof EPortfolioMessageType];

export const EDerivationPath = { NVX: 'nvx', Tavro: 'tavro' } as const;
export type EDerivationPath = (typeof EDerivationPath)[keyof typeof EDerivationPath];

export interface PortfolioBridgeMessage {
  type: EPortfolioMessageType;
  version?: string;
  token?: string;
  payload?: unknown;
}

/**
 * Everything that the page receives about a wallet. Each field is mapped to the field of the
 * address cache that it is read from.
 */
const addressFields = {
  nvx: 'nvx',
  evm60: 'evmAddress60',
  evm194: 'evmAddress194',
  xpubNvx: 'xpubNvx',
  xpubAvax: 'xpubAvax',
} as const satisfies Record<string, keyof AddressRecord>;

export type MultiChainWalletAddress = Partial<Record<keyof typeof addressFields, string>>;

export interface PortfolioInitPayload {
  addresses: MultiChainWalletAddress[];
  fiatCurrency: string;
  language: string;
  derivationPathType: EDerivationPath;
}

/** The accounts and chains that are hidden. */
export type PortfolioFiltersPayload = PortfolioFilterState;

export const mapToMultiChainWalletAddress = (record: AddressRecord): MultiChainWalletAddress =>
  Object.fromEntries(
    Object.entries(addressFields)
      .filter(([, cacheField]) => record[cacheField])
      .map(([field, cacheField]) => [field, String(record[cacheField])]),
  );

export function isBridgeMessage(value: unknown, token: string): value is PortfolioBridgeMessage {
  if (typeof value !== 'object' || value === null) return false;
  const message = value as PortfolioBridgeMessage;
  return message.token === token && Object.values(EPortfolioMessageType).includes(message.type);
}

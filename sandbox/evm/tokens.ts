import { toChecksumAddress } from '@libs/evm/address';
import settings from '../../settings/sandbox.json';

export interface EvmToken {
  address: string;
  name: string;
  symbol: string;
  decimals: number;
  /** The token on Norvix that has the same price. Without it the explorer knows no price. */
  pricedAs?: string;
  /** What a transfer does instead of moving the token. */
  behaviour?: 'reverts' | 'returnsFalse';
}

const addressOf = (digits: string) => toChecksumAddress(`0x${digits.repeat(10)}`);

/** Each token has the same address on every EVM network. */
export const evmTokens = {
  USDC: {
    address: addressOf('c0c6'),
    name: 'USD Coin',
    symbol: 'USDC',
    decimals: 6,
    pricedAs: 'XUSDC',
  },
  WBTC: {
    address: addressOf('b7c8'),
    name: 'Wrapped Bitcoin',
    symbol: 'WBTC',
    decimals: 8,
    pricedAs: 'XBTC',
  },
  LINK: {
    address: addressOf('1f18'),
    name: 'Chainlink',
    symbol: 'LINK',
    decimals: 18,
    pricedAs: 'XLINK',
  },
  TICKET: { address: addressOf('71c0'), name: 'Festival Ticket', symbol: 'TICKET', decimals: 0 },
  ZRD: {
    address: toChecksumAddress(settings.bridge.tokenContracts['ZRD-TAVROL2']),
    name: 'Tavro',
    symbol: 'ZRD',
    decimals: 8,
  },
  PAUSED: {
    address: addressOf('dead'),
    name: 'Paused Token',
    symbol: 'PAUSED',
    decimals: 18,
    behaviour: 'reverts',
  },
  FALSE: {
    address: addressOf('fa15'),
    name: 'Silent Token',
    symbol: 'FALSE',
    decimals: 18,
    behaviour: 'returnsFalse',
  },
} satisfies Record<string, EvmToken>;

export type EvmTokenSymbol = keyof typeof evmTokens;

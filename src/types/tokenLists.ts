import {
  BRIM_SYMBOL,
  ETHEREUM_SYMBOL,
  NVX_CONTRACT,
  NVX_SYMBOL,
  QOR_SYMBOL,
  TAVRO_DAO_SYMBOL,
  TAVRO_SYMBOL,
} from './chains';

// The main tokens of each network. The markets show them first, in this order. On the EVM networks that
// have no list here, the only main token is the coin.
export const ORDERED_PRIORITY_TOKENS_NVX: readonly string[] = [NVX_SYMBOL, BRIM_SYMBOL, QOR_SYMBOL];
export const ORDERED_PRIORITY_TOKENS_TAVRO: readonly string[] = [TAVRO_SYMBOL];
export const ORDERED_PRIORITY_TOKENS_TAVROL2: readonly string[] = [
  ETHEREUM_SYMBOL,
  TAVRO_DAO_SYMBOL,
];

/** The contracts of the well-known tokens on the Norvix chains. */
export const EContracts = {
  EOSIO: NVX_CONTRACT,
  XTOKENS: 'xtokens',
  BRIM: 'brim.token',
  QVB: 'qvb.token',
} as const;
export type EContracts = (typeof EContracts)[keyof typeof EContracts];

/**
 * The order of tokens that have no value and equal balances, for example all zero. Tokens of other
 * contracts come after these.
 */
export const CONTRACT_PRIORITY: Readonly<Record<string, number | undefined>> = {
  [EContracts.EOSIO]: 1,
  [EContracts.XTOKENS]: 2,
  [EContracts.BRIM]: 3,
  [EContracts.QVB]: 4,
};
export const GUARDED_CONTRACTS: readonly string[] = [
  EContracts.EOSIO,
  EContracts.XTOKENS,
  EContracts.BRIM,
  EContracts.QVB,
];

/**
 * Tokens with these symbols are listed only if their contract is one of `GUARDED_CONTRACTS`, since anyone
 * can copy a symbol.
 */
export const GUARDED_TOKENS: readonly string[] = [
  'XDC',
  'XPYUSD',
  'XPAX',
  'FOOBAR',
  'XBTC',
  'XTUSD',
  'XUSDT',
  'XEOS',
  'XETH',
  'XPAXG',
  'XTRX',
  'XDOGE',
  'XADA',
  'XTHETA',
  'XUSDC',
  'XLINK',
  'XBNB',
  'QOR',
  'XFIL',
  'XLTC',
  'XDOT',
  'XBCH',
  'XINCH',
  'XXLM',
  'XUNI',
  'XSOL',
  'XXRP',
  'XLUNA',
  'XUST',
  'TAVRO',
  'XLUNR',
  'XBUSD',
  'XEUROC',
  'XHBAR',
  'BRIM',
  'NVX',
  'QVB',
];

/** Display names for tokens. A key is the token's name in the explorer, "-" and its symbol. */
export const TOKEN_LABEL_MAP: Readonly<Record<string, string | undefined>> = {
  'Tavro-ZRD': 'Tavro DAO',
};

/** An ERC-20 balance, as the explorer of an EVM network returns it. */
export interface EvmTokenBalanceRecord {
  token: {
    address_hash: string;
    symbol: string;
    name?: string;
    decimals?: string | null;
    icon_url?: string;
    exchange_rate?: string | number;
    volume_24h?: string | number;
    circulating_market_cap?: string | number;
  };
  /** The balance in the token's smallest unit. */
  value: string;
}

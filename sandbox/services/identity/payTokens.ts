/**
 * The tokens that the pay service sells on each network. `mapped_symbols` maps a token's symbol to the one
 * that the pay service uses.
 */
export const PAY_TOKENS = [
  {
    chain_name: 'norvix',
    tp_network_group_id: 'norvix',
    mapped_symbols: { NVX: 'NVX', XBTC: 'BTC', XETH: 'ETH', XUSDC: 'USDC' },
  },
  { chain_name: 'tavro', tp_network_group_id: 'tavro', mapped_symbols: { TAVRO: 'TAVRO' } },
  { chain_name: 'tavrol2', tp_network_group_id: 'tavrol2', mapped_symbols: { ETH: 'ETH' } },
  { chain_name: 'ethereum', tp_network_group_id: 'ethereum', mapped_symbols: { ETH: 'ETH' } },
  { chain_name: 'optimism', tp_network_group_id: 'optimism', mapped_symbols: { ETH: 'ETH' } },
];

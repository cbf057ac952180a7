/** The tabs of the wallet's home. Only Norvix wallets hold NFTs. */
export const EWalletRoutes = { tokens: 'tokens', nfts: 'nfts' } as const;
export type EWalletRoutes = (typeof EWalletRoutes)[keyof typeof EWalletRoutes];

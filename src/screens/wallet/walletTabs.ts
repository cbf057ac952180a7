/** The tabs of the wallet's home screen. Only Norvix wallets have NFTs. */
export const EWalletRoutes = { tokens: 'tokens', nfts: 'nfts' } as const;
export type EWalletRoutes = (typeof EWalletRoutes)[keyof typeof EWalletRoutes];

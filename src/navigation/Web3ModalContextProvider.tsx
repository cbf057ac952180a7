import type { PropsWithChildren } from 'react';

/** Would provide a kit that connects browser wallets. This build has none. */
export const Web3ModalContextProvider = ({ children }: PropsWithChildren) => children;

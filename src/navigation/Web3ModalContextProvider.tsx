import type { PropsWithChildren } from 'react';

/** The place for a library that connects browser wallets. No build has one yet. */
export const Web3ModalContextProvider = ({ children }: PropsWithChildren) => children;

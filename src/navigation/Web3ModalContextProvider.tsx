import type { PropsWithChildren } from 'react';

/** The place of a kit that connects wallets of the browser. This build has none. */
export const Web3ModalContextProvider = ({ children }: PropsWithChildren) => children;

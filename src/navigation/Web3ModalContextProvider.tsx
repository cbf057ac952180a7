import type { PropsWithChildren } from 'react';

/**
 * The place for a library that connects the web build to a wallet in the browser. No build contains
 * such a library.
 */
export const Web3ModalContextProvider = ({ children }: PropsWithChildren) => children;

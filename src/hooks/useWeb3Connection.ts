import { createContext, useContext } from 'react';

/** Holds the provider of a browser wallet. This build supplies none. */
const Web3Context = createContext<{ provider?: unknown }>({});

export const useWeb3Connection = () => useContext(Web3Context);

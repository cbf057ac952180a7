import { createContext, useContext } from 'react';

/** The slot for a wallet of the browser. This build supplies none. */
const Web3Context = createContext<{ provider?: unknown }>({});

export const useWeb3Connection = () => useContext(Web3Context);

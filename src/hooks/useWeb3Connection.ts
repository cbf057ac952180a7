import { createContext, useContext } from 'react';

/**
 * Would hold the provider of another wallet in the browser. The app cannot connect to one, so the provider
 * is always undefined.
 */
const Web3Context = createContext<{ provider?: unknown }>({});

export const useWeb3Connection = () => useContext(Web3Context);

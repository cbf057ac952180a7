import directory from '../../settings/directory/dapps.json';

/** An application on networks of the EOSIO family. A link that it does not have is an empty string. */
export interface DappEntry {
  name: string;
  description: string;
  shortDescription: string;
  /** The symbol of its token, or an empty string if it has none. */
  symbol: string;
  statistics?: boolean;
  partner?: boolean;
  accounts: string[];
  logo: string;
  website: string;
  /** The URL of the application itself. */
  app: string;
  telegram: string;
  medium: string;
  twitter: string;
  github: string;
  discord?: string;
  /** The keys of the networks on which it runs. */
  chains: string[];
}

export const dapps: readonly DappEntry[] = directory;

import { get } from './http';
import { RpcError } from './rpcError';
import { pathPart } from './urlBuilder';

interface KeyAccounts {
  /** The permissions that contain the key, by account name. */
  accounts: Record<string, { perm?: string }[]>;
}

export interface LightBalance {
  currency: string;
  amount: string;
  contract: string;
  decimals: string;
}

export interface LightAccountInfo {
  linkauth: { type: string; code: string; requirement: string }[];
}

/** The client of the light API, a service for balances and keys. */
export class LightApi {
  constructor(
    private readonly url: string,
    readonly chain: string,
  ) {}

  /** Calls the API without headers, so that browsers need no preflight request. */
  async get<T>(...path: string[]): Promise<T> {
    const response = await get<T>(`${this.url}/api/${path.map(pathPart).join('/')}`, {});
    if (!response) throw new RpcError();
    return response;
  }

  /** Returns the accounts of a public key for each network. */
  get_key_accounts = (key: string) => this.get<Record<string, KeyAccounts>>('key', key);

  get_balances = (account: string) =>
    this.get<{ balances: LightBalance[] }>('balances', this.chain, account);

  get_account_info = (account: string) =>
    this.get<LightAccountInfo>('accinfo', this.chain, account);
}

import { get } from './http';
import { RpcError } from './rpcError';
import { pathPart } from './urlBuilder';

interface KeyAccounts {
  /** By account name. */
  accounts: Record<string, unknown>;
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

/** The light API at its address, which may still be looked for, for one of the networks that it knows. */
export class LightApi {
  constructor(
    private readonly url: string | Promise<string>,
    readonly chain: string,
  ) {}

  /** Without a header of its own, a read needs no permission that browsers ask for first. */
  async get<T>(...path: string[]): Promise<T> {
    const answer = await get<T>(`${await this.url}/api/${path.map(pathPart).join('/')}`, {});
    if (!answer) throw new RpcError();
    return answer;
  }

  /** The accounts of a public key, by network. */
  get_key_accounts = (key: string) => this.get<Record<string, KeyAccounts>>('key', key);

  get_balances = (account: string) =>
    this.get<{ balances: LightBalance[] }>('balances', this.chain, account);

  get_account_info = (account: string) =>
    this.get<LightAccountInfo>('accinfo', this.chain, account);
}

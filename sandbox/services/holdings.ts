import { parseAmount } from '../norvix/amounts';
import type { Chain } from '../norvix/chain';
import { accounts, tokenContract } from '../norvix/contracts/token';

export interface Holding {
  contract: string;
  symbol: string;
  precision: number;
  /** The amount with all its decimals: "12.5000". */
  amount: string;
}

/** Returns every token for which an account has a balance on the chain, even if that is zero. */
export const holdingsOf = (chain: Chain, account: string): Holding[] =>
  chain.deployments(tokenContract).flatMap((contract) =>
    chain.rows(contract, accounts, account).map(({ balance }) => {
      const { symbol, precision } = parseAmount(balance);
      return { contract, symbol, precision, amount: balance.split(' ')[0] ?? '' };
    }),
  );

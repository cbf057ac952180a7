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

/** Every token that an account has ever held and not closed. */
export const holdingsOf = (chain: Chain, account: string): Holding[] =>
  chain.deployments(tokenContract).flatMap((contract) =>
    chain.rows(contract, accounts, account).map(({ balance }) => {
      const { symbol, precision } = parseAmount(balance);
      return { contract, symbol, precision, amount: balance.split(' ')[0] ?? '' };
    }),
  );

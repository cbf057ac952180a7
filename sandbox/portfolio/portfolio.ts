import { createHash } from 'node:crypto';
import type { PortfolioInitPayload } from '@/screens/portfolio/messages';
import { portfolio } from '../../settings/sandbox.json';
import { Reply } from '../reply';
import type { Service } from '../service';
import { subAccountsOf } from './holdings';
import { page } from './page';

/** Returns the id of a wallet. The app computes the same id to find the wallet's name (`toAccountId`). */
const walletId = (address = '') =>
  createHash('sha256')
    .update(address.toLowerCase() + portfolio.accountIdSalt)
    .digest('hex')
    .slice(0, 12);

/** Serves the portfolio page, and the holdings of the addresses that the page sends. */
export const portfolioService: Service = {
  name: 'sites/portfolio',
  async handle({ path, body, world }) {
    if (path !== '/holdings') return new Reply(200, page, 'text/html; charset=utf-8');
    const { addresses, fiatCurrency } = body as PortfolioInitPayload;
    const wallets = addresses.map(async (wallet) => ({
      id: walletId(wallet.evm194 ?? wallet.evm60),
      subAccounts: await subAccountsOf(world, wallet),
    }));
    return { wallets: await Promise.all(wallets), rate: world.prices.rates[fiatCurrency] ?? 1 };
  },
};

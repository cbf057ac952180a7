import { createHash } from 'node:crypto';
import type { PortfolioInitPayload } from '@/screens/portfolio/messages';
import { portfolio } from '../../settings/sandbox.json';
import { Reply } from '../reply';
import type { Service } from '../service';
import { subAccountsOf } from './holdings';
import { page } from './page';

/**
 * An id that the wallet derives from the snapshot in the same way, to name the wallet in its
 * filters.
 */
const accountId = (address = '') =>
  createHash('sha256')
    .update(address.toLowerCase() + portfolio.accountIdSalt)
    .digest('hex')
    .slice(0, 12);

/** The portfolio page, and the server that finds the holdings of the addresses that it is given. */
export const portfolioService: Service = {
  name: 'sites/portfolio',
  async handle({ path, body, world }) {
    if (path !== '/holdings') return new Reply(200, page, 'text/html; charset=utf-8');
    const { addresses, fiatCurrency } = body as PortfolioInitPayload;
    const wallets = addresses.map(async (wallet) => ({
      id: accountId(wallet.evm194 ?? wallet.evm60),
      subAccounts: await subAccountsOf(world, wallet),
    }));
    return { wallets: await Promise.all(wallets), rate: world.prices.rates[fiatCurrency] ?? 1 };
  },
};

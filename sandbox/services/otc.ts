/*
 * Quotes swaps between two coins by the ratio of their current dollar prices. Both codes go
 * through the same lookup, which refuses a coin that has no price, and the router turns that
 * refusal into an error response.
 */
import type { NetworkName } from '../norvix/genesis';
import type { Service } from '../service';
import type { World } from '../world';
import { COINS } from './bridge/coins';
import { perNetwork } from './perNetwork';
import { Refusal } from './refusal';
import { routes } from './routes';

function usdOf({ prices }: World, network: NetworkName, code: string): number {
  const coin = COINS[network].find((entry) => [entry.coin, entry.xtokenSymbol].includes(code));
  const usd = coin && prices.usd(coin.xtokenContract, coin.xtokenSymbol);
  // This also refuses a price of 0, so the quote never divides by zero.
  if (!usd) throw new Refusal(`${code} cannot be swapped`);
  return usd;
}

/** The over-the-counter service. It quotes swaps at the current prices, but there are no orders. */
export const otcServices: Service[] = Object.values(
  perNetwork((network) => ({
    name: `${network}/otc`,
    handle: routes({
      'GET /v1/quote/*/*/*': ({ world }, base = '', amount = '', quote = '') => {
        // At prices of 2500 and 0.5 dollars, an amount of 2 gives 2 * 2500 / 0.5 = 10000.
        const qty = (Number(amount) * usdOf(world, network, base)) / usdOf(world, network, quote);
        return { success: true, token: quote, qty };
      },
      'GET /v1/order/*': () => ({
        success: false,
        transaction_id: '',
        errormsg: 'Order not found',
      }),
    }),
  })),
);

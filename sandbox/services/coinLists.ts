import type { NetworkName } from '../norvix/genesis';
import type { Service, ServiceRequest } from '../service';
import { COINS } from './bridge/coins';
import { originOf, routes } from './routes';

/** Returns the list of a network's coins that the exchange's site publishes. */
const listCoins = (request: ServiceRequest, network: NetworkName) =>
  COINS[network].map(({ wallets, ...coin }) => ({
    ...coin,
    allowSwap: true,
    allowBridge: wallets.length > 0,
    allowLend: false,
    allowBorrow: false,
    wallets: wallets.map(({ fee, ...wallet }) => wallet),
    image: `${originOf(request)}/images/tokens/${coin.xtokenContract}/${coin.xtokenSymbol}.svg`,
  }));

/**
 * The site of the main network publishes the lists of both networks. The name of each service is its
 * complete path, so the endpoint's own path is empty.
 */
export const coinListServices: Service[] = [
  {
    name: 'sites/swap/mainnet-coins.json',
    handle: routes({ 'GET ': (request) => listCoins(request, 'norvix') }),
  },
  {
    name: 'sites/swap/testnet-coins.json',
    handle: routes({ 'GET ': (request) => listCoins(request, 'norvix-test') }),
  },
];

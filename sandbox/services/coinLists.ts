import type { NetworkName } from '../norvix/genesis';
import type { Service, ServiceRequest } from '../service';
import { COINS } from './bridge/coins';
import { originOf, routes } from './routes';

/** Lists the coins of a network, as the exchange's site publishes them for other programs. */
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

/** The main network's site has both lists. */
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

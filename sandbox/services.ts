import { eosioServices } from './eosio/services';
import { evmServices } from './evm/services';
import { nodeServices } from './norvix/node/node';
import { portfolioService } from './portfolio/portfolio';
import { requesterService } from './requester/requester';
import { baseService, type Service } from './service';
import { wrapServices } from './services/bridge/wrapServer';
import { chainInfoService } from './services/chainInfo';
import { coinListServices } from './services/coinLists';
import { dexServices } from './services/dex/dex';
import { explorerServices } from './services/explorer';
import { identityServices } from './services/identity/identity';
import { imageServices } from './services/images/images';
import { indexerServices } from './services/indexer';
import { lightApiServices } from './services/lightApi';
import { linkService } from './services/linkService';
import { atomicServices } from './services/nfts/atomic';
import { otcServices } from './services/otc';
import { siteService } from './services/sites';
import { tavroIndexerServices } from './tavro/indexer';
import { tavroNodeServices } from './tavro/node';
import { relayService } from './walletConnect/relayService';
import { verifyService } from './walletConnect/verify';

/** All services of the sandbox. If the names of several match a path, the longest one wins. */
export const services: Service[] = [
  { name: 'status', handle: ({ world }) => ({ time: new Date(world.clock.now()).toISOString() }) },
  ...nodeServices,
  ...indexerServices,
  ...lightApiServices,
  chainInfoService,
  ...explorerServices,
  ...identityServices,
  ...wrapServices,
  ...coinListServices,
  ...dexServices,
  ...atomicServices,
  ...otcServices,
  ...eosioServices,
  ...evmServices,
  ...imageServices,
  ...tavroNodeServices,
  ...tavroIndexerServices,
  siteService,
  portfolioService,
  linkService,
  relayService,
  verifyService,
  requesterService,
  // The settings contain these URLs or URLs below them, but the wallet sends no requests there.
  ...['eosio', 'norvix/pay-api', 'norvix-test/pay-api'].map(baseService),
];

import { appService } from '@/services/appService';

/**
 * Returns whether the token is a share in a pool of the swap service. Lists call it "Liquidity Token", since
 * its own name means nothing to users.
 */
export const isSwapContract = ({ contract }: { contract?: string }): boolean =>
  contract !== undefined && contract === appService.wallet.wrapConstants?.SWAP_CONTRACT;

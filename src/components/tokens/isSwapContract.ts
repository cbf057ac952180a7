import { appService } from '@/services/appService';

/** Whether the token is a share in a pool of the swap service. Those have no names worth showing. */
export const isSwapContract = ({ contract }: { contract?: string }): boolean =>
  contract !== undefined && contract === appService.wallet.wrapConstants?.SWAP_CONTRACT;

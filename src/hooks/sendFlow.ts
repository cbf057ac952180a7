import { isTavroCrossChainTX } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { NORVIX_CHAIN_NAME } from '@/types/chains';
import type { SendAssetRouteParams } from '@/types/routes';
import { EScreens } from '@/types/screens';
import type { Recipient } from '@/types/sendRoutes';

type Params = Partial<SendAssetRouteParams>;

const isComplete = (params?: Params): params is SendAssetRouteParams =>
  params?.recipient !== undefined && 'initialRoute' in params && 'chain' in params;

/**
 * Tells whether the flow opens at the amount, because the recipient is already known: it was scanned, or
 * the coins move to another of the user's own Tavro chains.
 */
export const isParamsFromScanner = (params?: Params): params is SendAssetRouteParams =>
  isComplete(params) && params.initialRoute === EScreens.SelectAmount;

/** Tells whether the payment is a transfer between the user's own Tavro chains. */
export const isTavroCrossChainParams = (params?: Params): params is SendAssetRouteParams =>
  isComplete(params) && isTavroCrossChainTX(params.recipient.acc);

/**
 * Tells whether a payment to this recipient on this chain stays on the Norvix chain, uses the bridge, or
 * moves coins between the user's own Tavro chains.
 */
export function useTransactionType(chain: string, recipient: Recipient) {
  const { isNorvixWallet, isTavroWallet } = appService.wallet;
  const isNorvixChain = chain === NORVIX_CHAIN_NAME;
  const isNorvixCrossChain = isNorvixWallet && !isNorvixChain;
  const isTavroCrossChain = isTavroWallet && isTavroCrossChainTX(recipient.acc);
  const isCrossChain = isNorvixCrossChain || isTavroCrossChain;
  return { isNorvixChain, isNorvixCrossChain, isTavroCrossChain, isCrossChain };
}

import { appService } from '@/services/appService';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { ETavroChains } from '@/types/chains';
import { ETokenActionTypes } from '@/types/routes';

/** Coins on the P-Chain can be staked and moved to another chain, but not sent. */
export const isTavroTokenAvailableForSend = ({ chain }: { chain?: string }): boolean =>
  chain === ETavroChains.X || chain === ETavroChains.C;

/**
 * Returns the tokens that can be chosen for an action. In a move between the X, P and C chains,
 * `sourceChain` is the chain from which the coins come.
 */
export function getEligibleTokens(
  tokens: readonly WalletAsset[],
  action: ETokenActionTypes,
  sourceChain?: string,
): readonly WalletAsset[] {
  if (appService.wallet.isTavroWallet && action === ETokenActionTypes.send) {
    return tokens.filter(isTavroTokenAvailableForSend);
  }
  if (action === ETokenActionTypes.crossChainSwapDestination) {
    return tokens.filter(({ chain }) => chain !== sourceChain);
  }
  return tokens;
}

import {
  formatNVXAccount,
  formatTavroAccount,
  isValidNVXAccount,
} from '@/services/accounts/accountNames';
import { isNorvixChain, isTavroChain } from '@/services/networks/chainFamilies';
import type { ChainName } from '@/types/chains';
import type { Recipient } from '@/types/sendRoutes';

/**
 * Formats a recipient as "@alice", "C-Chain" or an address. `chainName` is the wallet's network.
 */
export function formatRecipientAccountByChain(
  { acc }: Recipient,
  chainName: ChainName,
  withAt = true,
): string {
  if (isTavroChain(chainName)) return formatTavroAccount(acc);
  return isNorvixChain(chainName) && withAt && isValidNVXAccount(acc) ? formatNVXAccount(acc) : acc;
}

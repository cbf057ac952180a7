import { getErrorMessage } from '@/lib/errors';
import { openUrl } from '@/lib/links';
import { appService } from '@/services/appService';
import { toast } from '@/services/feedback/toast';
import { isHexString } from '@/services/keys/keyFormats';
import { getWalletAddress } from '@/store/account/walletSessions';
import { activeAssetChainSelector } from '@/store/selectors/activeAsset';
import type { StoreOperation } from '@/store/state';
import { translate } from '@/translations/translate';
import { EBlockchains, ETavroChains } from '@/types/chains';

/** Returns the explorer's URL of the wallet's own account on the chain of the active asset. */
export const getAccountExplorerUrl =
  (): StoreOperation<string> =>
  (dispatch, getState, { repositories }) => {
    const { constants } = appService;
    if (repositories.family !== EBlockchains.TAVRO || constants.family !== EBlockchains.TAVRO) {
      return constants.EXPLORER_ACCOUNT_URL + dispatch(getWalletAddress());
    }
    const chain = activeAssetChainSelector(getState()) ?? '';
    const address = repositories.address.getAddressesByChainName(chain) ?? '';
    return constants.tavroExplorerAccountUrlByChain(chain) + address;
  };

export function transactionExplorerUrl(transactionId: string | undefined, chain?: string): string {
  if (!transactionId) throw new Error('Transaction hash is missing.');
  const { constants } = appService;
  // The id comes from the indexer, so it is escaped: it must not lead to another page.
  const id = encodeURIComponent(transactionId);
  if (constants.family !== EBlockchains.TAVRO || !chain) {
    return `${constants.EXPLORER_URL}/tx/${id}`;
  }
  // On the C-Chain, payments have hexadecimal ids and their own explorer. Moves to and from other
  // chains have neither.
  if (chain === ETavroChains.C && isHexString(id)) return `${constants.TAVROSCAN_URL}/tx/${id}`;
  return `${constants.EXPLORER_URL}/${chain.toLowerCase()}-chain/tx/${id}`;
}

export const useTransactionExplorer = (chain?: string) => ({
  handleViewOnExplorer(transactionId?: string): void {
    try {
      openUrl(transactionExplorerUrl(transactionId, chain));
    } catch (error) {
      toast.error(`${translate('errors.something_went_wrong')}. ${getErrorMessage(error)}`);
    }
  },
});

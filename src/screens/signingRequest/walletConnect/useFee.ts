import { useEffect, useMemo, useState } from 'react';
import { creatorLine } from '@/lib/creatorText';
import { getLocalizedError } from '@/lib/errors';
import { ONE_SECOND } from '@/lib/time';
import { appService } from '@/services/appService';
import { parseChain } from '@/services/walletConnect/chainIds';
import { readCall } from '@/services/walletConnect/readCall';
import { useRepositories } from '@/store/hooks';
import { translate } from '@/translations/translate';
import { EBlockchains } from '@/types/chains';
import type { WcRequestEvent } from '@/types/signingRequests';
import type { Fee } from '../requestKind';

const RETRY_AFTER_MS = 5 * ONE_SECOND;

/**
 * Returns the transaction of a request for the given chain. The wallet signs nothing for other
 * chains, so those requests have no fee.
 */
function transactionOn(chainId: string | undefined, { params }: WcRequestEvent) {
  const call = readCall(params);
  const isOnChain = parseChain(params.chainId ?? '') === chainId;
  return call.kind === 'transaction' && isOnChain ? call.transaction : undefined;
}

/**
 * Loads the maximum fee of a site's transaction. The quote also contains the transaction itself,
 * whose fee cannot exceed this maximum.
 */
export function useFee(request: WcRequestEvent): Fee | undefined {
  const repositories = useRepositories();
  const { EVM_CHAIN_ID } = appService.constants;
  const transaction = useMemo(() => transactionOn(EVM_CHAIN_ID, request), [EVM_CHAIN_ID, request]);
  const [fee, setFee] = useState<Fee>({});
  useEffect(() => {
    if (!transaction || repositories.family === EBlockchains.NORVIX) return;
    const { transaction: signer } = repositories;
    let isCurrent = true;
    let retry: ReturnType<typeof setTimeout> | undefined;
    const load = () =>
      signer.quoteCustomEvmTx(transaction).then(
        (quote) => isCurrent && setFee({ quote }),
        (error) => {
          if (!isCurrent) return;
          // The reason may be a text that the contract has returned, which can say anything.
          const reason = creatorLine(getLocalizedError(error));
          setFee({ failure: `${translate('errors.fetchingFeeError')}: ${reason}` });
          retry = setTimeout(load, RETRY_AFTER_MS);
        },
      );
    void load();
    return () => {
      isCurrent = false;
      clearTimeout(retry);
    };
  }, [transaction, repositories]);
  return transaction && fee;
}

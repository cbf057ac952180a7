import { useEffect, useState } from 'react';
import { getErrorMessage } from '@/lib/errors';
import { appService } from '@/services/appService';
import { parseChain } from '@/services/walletConnect/chainIds';
import { readCall } from '@/services/walletConnect/readCall';
import { useRepositories } from '@/store/hooks';
import { EBlockchains } from '@/types/chains';
import type { WcRequestEvent } from '@/types/signingRequests';

const gasLimits = new WeakMap<WcRequestEvent, bigint>();

/** The one behind the fee on the sheet. A contract can make a second estimate come out far higher. */
export const quotedGasLimit = (request: WcRequestEvent) => gasLimits.get(request);

/** What a site's transaction may cost, in wei. Nothing until the node has told, or if it cannot. */
export function useMaxFee(request: WcRequestEvent): bigint | undefined {
  const repositories = useRepositories();
  const [maxFee, setMaxFee] = useState<bigint>();
  useEffect(() => {
    const call = readCall(request.params);
    if (call.is !== 'transaction' || repositories.family === EBlockchains.NORVIX) return;
    if (parseChain(request.params.chainId ?? '') !== appService.constants.EVM_CHAIN_ID) return;
    let isShown = true;
    repositories.transaction.quoteCustomEvmTx(call.transaction).then(
      (quote) => {
        if (!isShown) return;
        gasLimits.set(request, quote.gasLimit);
        setMaxFee(quote.maxFee);
      },
      (error) => debug.log("A site's transaction has no fee yet", getErrorMessage(error)),
    );
    return () => {
      isShown = false;
    };
  }, [request, repositories]);
  return maxFee;
}

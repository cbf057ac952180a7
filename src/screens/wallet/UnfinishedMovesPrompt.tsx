import { bnToLocaleString } from '@libs/tavro-client/kit/amounts';
import { useEffect, useSyncExternalStore } from 'react';
import { useAccountId } from '@/hooks/useAccountId';
import { useAppContext } from '@/hooks/useAppContext';
import { useEvent } from '@/hooks/useEvent';
import { useIsMounted } from '@/hooks/useIsMounted';
import { usePayment } from '@/hooks/usePayment';
import { useReceivesKeyPresses } from '@/hooks/useReceivesKeyPresses';
import { isRequestPending } from '@/lib/loadStatus';
import { getTavroChainName } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { confirmAlert, currentConfirm } from '@/services/feedback/confirmAlert';
import { toast } from '@/services/feedback/toast';
import { useRepositories, useSelector } from '@/store/hooks';
import type { RootState } from '@/store/state';
import { translate } from '@/translations/translate';
import { EBlockchains, TAVRO_SYMBOL } from '@/types/chains';
import { EConfirmButtonStyle } from '@/types/feedback';
import type { RepositoriesTavro, UnfinishedMove } from '@/types/repositories';
import { useWalletRefresh } from './useWalletRefresh';

/** The exports whose import the user has declined since the app was opened. They are not saved. */
const declinedExportIDs = new Set<string>();

/** Returns a status that changes when a chain's node responds again. Only then can it report waiting coins. */
const loadStatusSelector = ({ tokens }: RootState) =>
  isRequestPending(tokens.initLoadStatus) ? tokens.initLoadStatus : tokens.lastStatus;

const describe = ({ amountBN, destinationChain }: UnfinishedMove) =>
  `${bnToLocaleString(amountBN)} ${TAVRO_SYMBOL} (${getTavroChainName(destinationChain)})`;

/**
 * Offers to import coins that an interrupted move has left between two Tavro chains, whenever the home screen
 * comes to the front. The next move would import them too, but a user who has moved all their coins has none
 * left for another.
 */
export function UnfinishedMovesPrompt() {
  const repositories = useRepositories();
  const wallet = `${appService.chainName} ${useAccountId()}`;
  if (repositories.family !== EBlockchains.TAVRO) return null;
  return <Prompt key={wallet} transaction={repositories.transaction} />;
}

interface Props {
  transaction: RepositoriesTavro['transaction'];
}

function Prompt({ transaction }: Props) {
  const { pay, isPaying } = usePayment();
  const { update } = useWalletRefresh();
  const isMounted = useIsMounted();
  const { isDataLoaded } = useAppContext();
  const hasDialog = useSyncExternalStore(currentConfirm.subscribe, currentConfirm.isAnyOpen);
  const isInFront = useReceivesKeyPresses() && isDataLoaded && !hasDialog;
  const loadStatus = useSelector(loadStatusSelector);

  const offerImport = useEvent((moves: UnfinishedMove[]) => {
    const exportIDs = moves.flatMap((move) => move.exportIDs);
    if (exportIDs.every((id) => declinedExportIDs.has(id))) return;
    if (!isMounted() || !isInFront || isPaying) return;
    const summary = moves.map(describe).join('\n');
    const text = [translate('send.waitingCoins.text'), '', summary].join('\n');
    function onPaid() {
      // The user may be confirming another payment by now.
      toast.success(`${summary}\n${translate('send.sent')}`);
      update();
    }
    confirmAlert(translate('send.waitingCoins.title'), text, [
      {
        text: translate('buttons.cancel'),
        style: EConfirmButtonStyle.cancel,
        onPress: () => exportIDs.forEach((id) => void declinedExportIDs.add(id)),
      },
      {
        text: translate('buttons.continue'),
        onPress: () => pay({ send: () => transaction.finishMoves(moves), onPaid, summary }),
      },
    ]);
  });

  useEffect(() => {
    if (!isInFront || isRequestPending(loadStatus)) return;
    transaction.findUnfinishedMoves().then(offerImport);
  }, [isInFront, loadStatus, transaction, offerImport]);

  return null;
}

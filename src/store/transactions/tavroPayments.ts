import type { BN } from '@libs/tavro-client/bn';
import { FeeRisenError } from '@libs/tavro-client/kit/errors';
import { PaidEarlierError } from '@/repositories/payments/payOnce';
import { noteRunningPayment } from '@/services/feedback/paymentOutcome';
import { translate } from '@/translations/translate';
import { EBlockchains, ETavroChains } from '@/types/chains';
import type { RepositoriesTavro, RepositorySet } from '@/types/repositories';
import { activeAssetChainSelector } from '../selectors/activeAsset';
import type { StoreOperation } from '../state';

// Payments from the Tavro chain of the active asset. Amounts are in base units.

export function tavroTransactions(repositories: RepositorySet) {
  if (repositories.family === EBlockchains.TAVRO) return repositories.transaction;
  throw new Error(translate('errors.invalidNetwork'));
}

interface TavroSend {
  recipient: string;
  /** The amount, with 9 decimals on the X-Chain and 18 on the C-Chain. */
  amountBN: BN;
  /** Only the X-Chain has memos. */
  memo?: string;
  /** The C-Chain needs `gasPrice` and `gasLimit`. */
  gasPrice?: BN;
  gasLimit?: number;
}

export const sendTavroToken =
  ({
    recipient: to,
    amountBN,
    memo,
    gasPrice,
    gasLimit,
  }: TavroSend): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    const transaction = tavroTransactions(repositories);
    const chain = activeAssetChainSelector(getState());
    if (chain === ETavroChains.X) return transaction.sendTokenXChain({ to, amountBN, memo });
    if (chain !== ETavroChains.C) {
      throw new Error(`Unable send token on ${chain}, you can use only X or C chains`);
    }
    if (!gasPrice || !gasLimit) throw new Error('Gas price or gas limit not defined');
    return transaction.sendTokenCChain({ to, amountBN, gasPrice, gasLimit });
  };

/** A transfer between the wallet's own chains. All amounts have 9 decimals. */
interface TavroMove {
  destinationChain: string;
  amountBN: BN;
  exportFeeBN: BN;
  importFeeBN: BN;
}

/** The chain and the wallet from which a move began. The user may select others before a retry. */
interface MoveOrigin {
  sourceChain: string;
  transaction: RepositoriesTavro['transaction'];
}

/** The progress of a move. The caller passes the same object again for a retry. */
export interface MoveProgress {
  isExported?: boolean;
  /** Whether the import costs more than was confirmed. The home screen offers it at the current fee. */
  needsNewFee?: boolean;
  /** Set if the coins are those of an earlier attempt, whose amount may have been another one. */
  paidEarlier?: PaidEarlierError;
  origin?: MoveOrigin;
}

/** Moves coins between the wallet's own chains. After a failed import, a retry repeats only the import. */
export const sendTavroTokenCrossChain =
  (move: TavroMove, progress: MoveProgress): StoreOperation<Promise<void>> =>
  async (dispatch) => {
    const origin = progress.isExported && progress.origin ? progress.origin : dispatch(getOrigin());
    progress.origin = origin;
    if (!progress.isExported) {
      await exportTavroFromSourceChain(move, origin).catch((error) => {
        if (!(error instanceof PaidEarlierError)) throw error;
        // An earlier attempt has already exported the coins, but perhaps not imported them.
        progress.paidEarlier = error;
      });
      progress.isExported = true;
    }
    const importing = importTavroToDestinationChain(move, origin).catch((error) => {
      progress.needsNewFee = error instanceof FeeRisenError;
      throw error;
    });
    // `payOnce` has noted only the export, and a request could look like the second half of the move.
    noteRunningPayment(importing);
    await importing;
    const { paidEarlier } = progress;
    progress.isExported = false;
    progress.paidEarlier = undefined;
    if (paidEarlier) throw paidEarlier;
  };

const getOrigin =
  (): StoreOperation<MoveOrigin> =>
  (_dispatch, getState, { repositories }) => {
    const sourceChain = activeAssetChainSelector(getState());
    if (!sourceChain) throw new Error('Source chain not found');
    return { sourceChain, transaction: tavroTransactions(repositories).forCurrentWallet() };
  };

async function exportTavroFromSourceChain(
  move: TavroMove,
  { sourceChain, transaction }: MoveOrigin,
): Promise<unknown> {
  const { destinationChain, exportFeeBN, importFeeBN } = move;
  // The fee of the import is taken from the exported amount.
  const amountBN = move.amountBN.add(importFeeBN);
  switch (sourceChain) {
    case ETavroChains.C:
      return transaction.exportFromCChain({ destinationChain, amountBN, exportFeeBN });
    case ETavroChains.X:
      return transaction.exportFromXChain({ destinationChain, amountBN, importFeeBN });
    case ETavroChains.P:
      return transaction.exportFromPChain({ destinationChain, amountBN, importFeeBN });
    default:
      throw new Error(`Unable to export token from ${sourceChain} chain`);
  }
}

async function importTavroToDestinationChain(
  { destinationChain, importFeeBN }: TavroMove,
  { sourceChain, transaction }: MoveOrigin,
): Promise<unknown> {
  switch (destinationChain) {
    case ETavroChains.C:
      return transaction.importToCChain({ sourceChain, importFeeBN });
    case ETavroChains.X:
      return transaction.importToXChain(sourceChain);
    case ETavroChains.P:
      return transaction.importToPChain(sourceChain);
    default:
      throw new Error(`Unable to import from ${sourceChain} chain`);
  }
}

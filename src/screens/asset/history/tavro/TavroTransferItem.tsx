/*
 * Chooses the row for a Tavro transaction by its type: exports and imports first, then staking,
 * and the payment row for whatever remains.
 */
import { PChainTransactionType } from '@libs/tavro-client/kit/transactionTypes';
import { memo } from 'react';
import { isStakingType } from '@/store/transfers/stakingTypes';
import type { TavroTransfer } from '@/types/history';
import type { TransferItemProps } from '../transferInfo';
import { TavroImportExport } from './TavroImportExport';
import { TavroStaking } from './TavroStaking';
import { TavroTransferBase } from './TavroTransferBase';

const { EXPORT_TX, IMPORT_TX } = PChainTransactionType;

/**
 * `memo` skips a render only if the props are identical, so the caller has to keep
 * `openTransferInfoModal` stable.
 */
export const TavroTransferItem = memo(function TavroTransferItem(
  props: TransferItemProps<TavroTransfer>,
) {
  const { type } = props.item;
  if (type === EXPORT_TX || type === IMPORT_TX) return <TavroImportExport {...props} />;
  return isStakingType(type) ? <TavroStaking {...props} /> : <TavroTransferBase {...props} />;
});

import { translate } from '@/translations/translate';
import { EBlockchains } from '@/types/chains';
import type { EvmSendArgs } from '@/types/repositories';
import { activeAssetTokenSelector } from '../selectors/activeAsset';
import type { StoreOperation } from '../state';

/** Sends the active asset of an EVM wallet. */
export const sendToken =
  (params: Omit<EvmSendArgs, 'contract' | 'symbol'>): StoreOperation<Promise<void>> =>
  async (_dispatch, getState, { repositories }) => {
    if (repositories.family !== EBlockchains.EVM) {
      throw new Error(translate('errors.invalidNetwork'));
    }
    const { contract, symbol } = activeAssetTokenSelector(getState());
    await repositories.transaction.sendToken({ ...params, contract, symbol });
  };

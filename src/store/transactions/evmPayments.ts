import { translate } from '@/translations/translate';
import { EBlockchains } from '@/types/chains';
import type { EvmSendArgs } from '@/types/repositories';
import type { StoreOperation } from '../state';

export const sendToken =
  (params: EvmSendArgs): StoreOperation<Promise<void>> =>
  async (_dispatch, _getState, { repositories }) => {
    if (repositories.family !== EBlockchains.EVM) {
      throw new Error(translate('errors.invalidNetwork'));
    }
    await repositories.transaction.sendToken(params);
  };

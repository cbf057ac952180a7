import { NumberConverter } from '@/lib/numbers/NumberConverter';
import { isTavroCrossChainTX } from '@/services/accounts/accountNames';
import { appService } from '@/services/appService';
import { activeAssetTokenSelector } from '@/store/selectors/activeAsset';
import { isSameTokens } from '@/store/selectors/tokenIdentity';
import type { StoreOperation } from '@/store/state';
import { sendToken as sendEvmToken } from '@/store/transactions/evmPayments';
import { sendToken, withdraw } from '@/store/transactions/payments';
import {
  type MoveProgress,
  sendTavroToken,
  sendTavroTokenCrossChain,
} from '@/store/transactions/tavroPayments';
import { translate } from '@/translations/translate';
import { NORVIX_CHAIN_NAME } from '@/types/chains';
import type { ConfirmationRouteParams } from '@/types/sendRoutes';

function required<Value>(value: Value | undefined): Value {
  if (value === undefined) throw new Error(translate('errors.something_went_wrong'));
  return value;
}

/**
 * Makes the payment that the confirmation shows: on an EVM network, between two Tavro chains, on
 * one of them, on Norvix, or from Norvix over the bridge.
 */
export const sendActiveAsset =
  (
    params: ConfirmationRouteParams,
    memo: string,
    progress: MoveProgress,
  ): StoreOperation<Promise<void>> =>
  async (dispatch, getState) => {
    const { chain, token, precision, gasPrice, gasLimit } = params;
    const to = params.recipient.acc;
    const { asBN: amountBN, asString: amount } = new NumberConverter(params.amount, precision);
    const asset = activeAssetTokenSelector(getState());
    // Some operations below send the store's active asset, so it must still be the confirmed token.
    if (!isSameTokens(asset, token)) throw new Error(translate('errors.something_went_wrong'));
    const { isEVMWallet, isTavroWallet } = appService.wallet;

    if (isEVMWallet) {
      const payment = {
        to,
        amount,
        precision,
        symbol: params.contractSymbol,
        tokenType: required(asset.tokenType),
        contract: token.contract,
        gasPrice: required(gasPrice),
        gasLimit: required(gasLimit),
      };
      return dispatch(sendEvmToken(payment));
    }
    if (isTavroWallet && isTavroCrossChainTX(to)) {
      const exportFeeBN = required(params.exportFee);
      const importFeeBN = required(params.importFee);
      const move = { destinationChain: to, amountBN, exportFeeBN, importFeeBN };
      return dispatch(sendTavroTokenCrossChain(move, progress));
    }
    if (isTavroWallet) {
      const payment = { recipient: to, amountBN, memo, gasPrice, gasLimit };
      return dispatch(sendTavroToken(payment));
    }
    if (chain === NORVIX_CHAIN_NAME) {
      const { symbol, contract } = token;
      const sentToken = { symbol, contract: required(contract), precision };
      return dispatch(sendToken(amount, to, memo, sentToken));
    }
    const { coin, wallet } = required(params.bridge);
    const { fee, quoteId } = params;
    return dispatch(withdraw(coin, wallet, to, amount, required(fee), required(quoteId), memo));
  };

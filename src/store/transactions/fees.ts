import type { EvmFeeData } from '@libs/evm/types';
import { BN } from '@libs/tavro-client/bn';
import { bnToBig } from '@libs/tavro-client/kit/amounts';
import Big from 'big.js';
import { getErrorMessage } from '@/lib/errors';
import { isTavroCrossChainTX } from '@/services/accounts/accountNames';
import { toast } from '@/services/feedback/toast';
import { translate } from '@/translations/translate';
import type { AccountAsset } from '@/types/assets';
import { EBlockchains, ETavroChains, TAVRO_TOKEN_PRECISION } from '@/types/chains';
import type { RepositoriesEVM, RepositoriesTavro } from '@/types/repositories';
import type { SendFeeData } from '@/types/sendRoutes';
import {
  activeAssetChainSelector,
  activeAssetTokenSelector,
  activeCoinWalletByChainSelector,
} from '../selectors/activeAsset';
import type { StoreOperation } from '../state';
import { getWithdrawalFee } from './payments';

type TavroTransactions = RepositoriesTavro['transaction'];

interface FeeQuery {
  /** The chain to which the bridge sends. Other payments ignore it. */
  chain: string;
  /** An address, or the letter of a chain for a move between Tavro's chains. */
  recipient: string;
  /** The amount in base units. */
  sendingValue: BN;
}

/** The gas that a payment in a network's own coin uses. It also replaces a missing estimate. */
const DEFAULT_EVM_GAS_LIMIT = 21_000;

/** The decimals of all coins in which gas is paid. */
const GAS_DECIMALS = 18;

/**
 * Returns the fee for sending the active asset, with the gas price or the bridge's quote for the payment.
 * This must not be called for transfers on the Norvix chain, which are free.
 */
export const getSendFee =
  (query: FeeQuery): StoreOperation<Promise<SendFeeData>> =>
  async (dispatch, getState, { repositories }) => {
    switch (repositories.family) {
      case EBlockchains.NORVIX:
        return dispatch(getBridgeFee(query.chain));
      case EBlockchains.TAVRO:
        return getTavroTXFee(repositories.transaction, query, activeAssetChainSelector(getState()));
      case EBlockchains.EVM:
        return getEVMTXFee(repositories, query, activeAssetTokenSelector(getState()));
    }
  };

const getBridgeFee =
  (chain: string): StoreOperation<Promise<SendFeeData>> =>
  async (dispatch, getState) => {
    const wallet = activeCoinWalletByChainSelector(chain)(getState());
    const quote = wallet?.symbol
      ? await dispatch(getWithdrawalFee(wallet.symbol, wallet.network))
      : undefined;
    // A fee with a huge exponent, which is infinite as a `number`, or with very many decimals would take too long to
    // compute.
    const text = quote?.estimatedFee ?? '';
    const fee = text.length < 50 ? Number(text) : 0;
    if (!quote?.quoteId || !(fee > 0 && Number.isFinite(fee))) {
      throw new Error(translate('errors.loadingFee'));
    }
    return { totalFee: new Big(quote.estimatedFee), quoteId: quote.quoteId };
  };

const gasFee = (gasPrice: BN, gasLimit: number, dataFee = 0n): SendFeeData => ({
  totalFee: bnToBig(new BN(gasPrice.value * BigInt(gasLimit) + dataFee), GAS_DECIMALS),
  gasPrice,
  gasLimit,
});

const inTavro = (fee: BN) => bnToBig(fee, TAVRO_TOKEN_PRECISION);

async function getTavroTXFee(
  transaction: TavroTransactions,
  { recipient, sendingValue }: FeeQuery,
  sourceChain?: string,
): Promise<SendFeeData> {
  if (!sourceChain) throw new Error('Active asset not found');
  if (isTavroCrossChainTX(recipient)) {
    const move = { sourceChain, destinationChain: recipient, amountBN: sendingValue };
    return getTavroCrossChainTXFee(transaction, move);
  }
  switch (sourceChain) {
    case ETavroChains.C:
      return getCChainFee(transaction, recipient, sendingValue);
    case ETavroChains.P:
      return { totalFee: inTavro(transaction.getTxFeeP()) };
    case ETavroChains.X:
      return { totalFee: inTavro(transaction.getTxFeeX()) };
    default:
      throw new Error(`Something went wrong while getting the fee for ${sourceChain}`);
  }
}

async function getTavroCrossChainTXFee(
  transaction: TavroTransactions,
  move: Parameters<TavroTransactions['getExportFee']>[0],
): Promise<SendFeeData> {
  const [importFee, exportFee] = await Promise.all([
    transaction.getImportFee(move.destinationChain),
    transaction.getExportFee(move),
  ]);
  return { totalFee: inTavro(importFee.add(exportFee)), importFee, exportFee };
}

async function getCChainFee(
  transaction: TavroTransactions,
  to: string,
  amountBN: BN,
): Promise<SendFeeData> {
  const gasPrice = await transaction.getAdjustedGasPrice();
  try {
    // Some contracts refuse small amounts, so the estimate is for this one.
    const gasLimit = await transaction.estimateTransferGas({ to, amountBN });
    return gasFee(gasPrice, gasLimit);
  } catch (error) {
    const reason = getErrorMessage(error);
    if (reason.includes('gas required exceeds allowance')) {
      toast.error(translate('errors.insufficientFunds'));
    }
    debug.error(reason);
    return gasFee(gasPrice, DEFAULT_EVM_GAS_LIMIT);
  }
}

async function getEVMTXFee(
  { transaction }: RepositoriesEVM,
  { recipient, sendingValue }: FeeQuery,
  { contract, decimals }: AccountAsset,
): Promise<SendFeeData> {
  const [data, contractSymbol] = await Promise.all([
    transaction.getFeeData(BigInt(sendingValue.toString()), recipient, contract),
    contract ? transaction.readTokenSymbol(contract, decimals) : undefined,
  ]);
  const { gasPrice, gasLimit } = calculateGasParams(data);
  return { ...gasFee(new BN(gasPrice.toString()), gasLimit, data.dataFee), contractSymbol };
}

function calculateGasParams(data: EvmFeeData) {
  const { gasPrice, maxFeePerGas, maxPriorityFeePerGas } = data;
  const gasLimit = Number(data.gasLimit || DEFAULT_EVM_GAS_LIMIT);
  if (gasPrice) return { gasPrice, gasLimit };
  if (!maxFeePerGas || maxPriorityFeePerGas === undefined) {
    throw new Error('Cannot calculate gas parameters');
  }
  // The payment has a single gas price. `maxFeePerGas` already includes the priority fee, so the sum is more
  // than enough.
  return { gasPrice: maxFeePerGas + maxPriorityFeePerGas, gasLimit };
}

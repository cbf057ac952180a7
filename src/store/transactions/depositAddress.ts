import { getErrorMessage } from '@/lib/errors';
import {
  loadDepositProof,
  removeDepositProof,
  saveDepositProof,
} from '@/repositories/norvix/depositProofs';
import { createProofAction, signerOf } from '@/repositories/norvix/ownAction';
import { TransactionRepository } from '@/repositories/norvix/transactionRepository';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { translate } from '@/translations/translate';
import type { AuthRecord } from '@/types/accounts';
import type { BridgeCoinWallet, EnabledCoin } from '@/types/assets';
import { EBlockchains } from '@/types/chains';
import type { RepositoriesNorvix, SuccessTransactData } from '@/types/repositories';
import type { StoreOperation } from '../state';

/** An address on another chain. The bridge credits the coins that arrive there to the Norvix account. */
export interface DepositAddress {
  address: string;
  /** If there is a memo, a payment without it is lost. */
  memo?: string;
}

/** An address. It can begin with "X-" or "bitcoincash:". Those with dots are short, such as "0.0.1234". */
const ADDRESS = /^([a-z]+[:-])?[\da-z]{1,128}$|^[\da-z.]{1,20}$/i;

/** A number, a code or the name of an account. */
const MEMO = /^[\da-z.-]{1,64}$/i;

/**
 * Reads the bridge's text, in which "?memo=" and a memo can follow the address.
 *
 * @throws if it contains something else. Both are shown, and could ask for the recovery phrase in the wallet's name.
 */
function readDeposit(
  { hasWithdrawMemo }: BridgeCoinWallet,
  text: string,
  otherMemo?: string,
): DepositAddress {
  const [address = '', memo = otherMemo] = text.split('?memo=');
  if (!ADDRESS.test(address) || (memo && !(hasWithdrawMemo && MEMO.test(memo)))) {
    throw new Error(translate('errors.something_went_wrong'));
  }
  return { address, memo };
}

const logAndRethrow =
  (message: string) =>
  (error: unknown): never => {
    debug.error(message, getErrorMessage(error));
    throw error;
  };

/**
 * Returns the account's deposit address on one of the bridge's chains, which `wallet` describes, or creates
 * one. A new address can need a signature, but nothing is broadcast. `checkIsWanted` is called before the
 * account signs, and throws if the user has left the screen.
 *
 * @throws if fewer than two nodes respond, or if the bridge creates no address
 */
export const getSelectedDepositAddress =
  (choice: {
    token: EnabledCoin;
    wallet: BridgeCoinWallet;
    checkIsWanted?(): void;
  }): StoreOperation<Promise<DepositAddress | undefined>> =>
  async (_dispatch, getState, { repositories }) => {
    const auth = currentAuthSelector(getState());
    const tables = appService.wallet.isNorvixWallet && appService.wallet.wrapConstants?.WRAP_TABLES;
    if (!auth?.actor || !tables || repositories.family !== EBlockchains.NORVIX) return undefined;
    const { token, wallet, checkIsWanted } = choice;

    const rows = await repositories.address.getAddressesByAccountName(auth.actor, tables);
    const known = rows.find(({ chain }) => chain === wallet.chain);
    if (known) return readDeposit(wallet, known.address);

    const proof =
      (await loadDepositProof(appService.chainName, signerOf(auth))) ??
      (await signProof(repositories, auth, checkIsWanted).catch(
        // Nothing is broadcast, whatever this fixed log text says.
        logAndRethrow('Error while creating and broadcasting transaction'),
      ));
    const body = { ...proof, coin: token.coin, wallet: wallet.wallet ?? token.coin };
    const { address, memo } = await repositories.address.generateAddress(body).catch((error) => {
      // The bridge refuses the proof if the account's key has changed since. The next attempt signs a new one.
      removeDepositProof(appService.chainName, signerOf(auth));
      return logAndRethrow('Error while sending to server')(error);
    });
    return readDeposit(wallet, address, memo);
  };

/** Signs and stores the proof of identity that the bridge requires: see depositProofs.ts. */
async function signProof(
  { transaction }: RepositoriesNorvix,
  auth: AuthRecord,
  beforeSigning?: () => void,
): Promise<SuccessTransactData> {
  const actions = [createProofAction(auth)];
  const signed = await transaction.transact({ actions }, auth, { broadcast: false, beforeSigning });
  const { signatures, transactionHeader } = signed;
  if (!signatures || !transactionHeader) throw new Error('Could not generate auth');
  const proof = TransactionRepository.buildSuccessTransactData(
    { signatures, transactionHeader },
    auth,
  );
  saveDepositProof(appService.chainName, proof);
  return proof;
}

import { appService } from '@/services/appService';
import { generateStoreTokenID } from '@/services/networks/constants/storeTokenId';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { GUARDED_CONTRACTS } from '@/types/tokenLists';

/** What tells the rows of a list apart. */
export const keyOfAsset = ({ symbol, contract, chain }: WalletAsset): string =>
  generateStoreTokenID(symbol, contract, chain);

/** Of an integer text. */
export const isZero = (amount = '0'): boolean => !/[1-9]/.test(amount);

/** Tokens that a wallet shows also while it has none of them. */
const isWellKnown = ({ contract = '', symbol }: WalletAsset): boolean =>
  appService.wallet.isNorvixWallet
    ? GUARDED_CONTRACTS.includes(contract)
    : appService.constants.ORDERED_PRIORITY_TOKENS.includes(symbol);

/** What the list of assets shows, in the same order. */
export const getShownAssets = (
  assets: readonly WalletAsset[],
  isZeroBalanceHidden: boolean,
): WalletAsset[] =>
  assets.filter(
    (asset) =>
      !isZero(asset.amount) ||
      !isZero(asset.totalStakingAmount) ||
      (!isZeroBalanceHidden && isWellKnown(asset)),
  );

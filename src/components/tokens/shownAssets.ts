import { appService } from '@/services/appService';
import { generateStoreTokenID } from '@/services/networks/constants/storeTokenId';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { GUARDED_CONTRACTS } from '@/types/tokenLists';

/** Returns the unique key of a row in a list. */
export const keyOfAsset = ({ symbol, contract, chain }: WalletAsset): string =>
  generateStoreTokenID(symbol, contract, chain);

/** Returns whether an integer string is zero. */
export const isZero = (amount = '0'): boolean => !/[1-9]/.test(amount);

/** Returns whether a wallet shows the token even if its balance is zero. */
const isWellKnown = ({ contract = '', symbol }: WalletAsset): boolean =>
  appService.wallet.isNorvixWallet
    ? GUARDED_CONTRACTS.includes(contract)
    : appService.constants.ORDERED_PRIORITY_TOKENS.includes(symbol);

/** Returns the assets that the list shows, in the same order. */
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

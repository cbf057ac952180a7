/*
 * Draws one row of an asset list from a wallet asset and the store. The token's own fields give
 * the icon, title and price, while selectors that take the whole token compute the amount and its
 * value, so the row also follows changes in the store. A press first makes the asset the active
 * one, then runs the parent's callback or opens the transfers screen.
 */
import { useNavigation } from '@react-navigation/native';
import { memo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { EItemRowPriority } from '@/components/UI/ItemRow';
import { useHasScreen } from '@/hooks/useHasScreen';
import { displayInCurrency } from '@/services/numbers/displayInCurrency';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { useDispatch, useSelector } from '@/store/hooks';
import {
  currentAssetTotalBalanceInCurrentCurrencySelector,
  currentAssetTotalBalanceSelector,
} from '@/store/selectors/assetRowTexts';
import { currentCurrencySelector } from '@/store/selectors/settings';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { hasPricesSelector } from '@/store/selectors/whatIsKnown';
import { useTranslation } from '@/translations/translate';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { isSwapContract } from './isSwapContract';
import { isZero } from './shownAssets';
import { TokenItem } from './TokenItem';

interface Props {
  token: WalletAsset;
  /** Takes the place of opening the asset's page. */
  afterPressCallback?: () => void;
  titleStyle?: StyleProp<TextStyle>;
}

/** One of the wallet's assets: what it costs, how much there is and what that is worth. */
export const AssetToken = memo(function AssetToken({
  token,
  afterPressCallback,
  titleStyle,
}: Props) {
  const { symbol, contract, chain, name, price } = token;
  const translate = useTranslation();
  const dispatch = useDispatch();
  const navigation = useNavigation<WalletScreenProps<'WalletMain'>['navigation']>();
  // Without a callback, a row whose app lacks this screen gets no press handler at all.
  const hasPage = useHasScreen()(EScreens.Transfers);
  // While this is false, price and value are dashes, but the amount is still shown.
  const hasPrices = useSelector(hasPricesSelector);
  const currency = useSelector(currentCurrencySelector);
  const value = useSelector((state) =>
    currentAssetTotalBalanceInCurrentCurrencySelector(state, token),
  );
  const amount = useSelector((state) => currentAssetTotalBalanceSelector(state, token));

  const open = () => {
    // This comes first, so that the callback or the next screen finds this asset active in the
    // store.
    dispatch(setActiveAssetActionCreator({ symbol, contract, chain }));
    if (afterPressCallback) afterPressCallback();
    else navigation.navigate(EScreens.Transfers);
  };
  // A row is empty only if balance and stake are both zero: amount '0' with totalStakingAmount '5'
  // is not empty.
  return (
    <TokenItem
      iconurl={token.iconurl}
      title={isSwapContract(token) ? translate('titles.liquidityToken') : name || symbol}
      subtitle={hasPrices ? displayInCurrency(price, currency) : '—'}
      rightTitle={hasPrices ? value : '—'}
      rightSubtitle={amount}
      isEmpty={isZero(token.amount) && isZero(token.totalStakingAmount)}
      titlePriority={EItemRowPriority.right}
      subtitlePriority={EItemRowPriority.right}
      titleStyle={titleStyle}
      onPressHandler={afterPressCallback || hasPage ? open : undefined}
    />
  );
});

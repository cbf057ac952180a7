import { useNavigation } from '@react-navigation/native';
import equal from 'fast-deep-equal';
import { memo } from 'react';
import { PriceChangePercent } from '@/components/tokens/PriceChangePercent';
import { TokenItem } from '@/components/tokens/TokenItem';
import { EItemRowPriority } from '@/components/UI/ItemRow';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';
import { displayNumberAsCurrency } from '@/lib/numbers/displayShort';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { useDispatch, useSelector } from '@/store/hooks';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';
import { marketPairsBySymbolSelector } from '@/store/selectors/dexMarkets';
import { assetsSelector } from '@/store/selectors/heldAssets';
import type { MarketTokenRecord } from '@/store/selectors/marketTokens';
import { currentCurrencySelector } from '@/store/selectors/settings';
import { findSameToken } from '@/store/selectors/tokenIdentity';
import type { StoreOperation } from '@/store/state';
import {
  EAssetDetailTabs,
  type MarketsScreenProps,
  type TransfersRouteParams,
} from '@/types/routes';
import { EScreens } from '@/types/screens';

/** Makes the token the active asset, and returns the params with which its page opens. */
export const activateMarketToken =
  ({ symbol, contract }: MarketTokenRecord): StoreOperation<TransfersRouteParams | undefined> =>
  (dispatch, getState) => {
    // The chain comes from the user's own asset, because market tokens have none. Without it the
    // page could not show an address or a history.
    const held = findSameToken(assetsSelector(getState()), { symbol, contract });
    const asset = held ?? { contract, chain: undefined };
    dispatch(setActiveAssetActionCreator({ symbol, contract: asset.contract, chain: asset.chain }));
    const hasChart = marketPairsBySymbolSelector(symbol)(getState()).length > 0;
    return hasChart ? { initialTabName: EAssetDetailTabs.priceChart } : undefined;
  };

interface Props {
  token: MarketTokenRecord;
  /** Whether the row is out of view, so that it may show its new content later. */
  canRenderLater: boolean;
}

function MarketRow({ token }: Props) {
  const { name, symbol, iconurl, price, marketCap, priceChangePercent } = token;
  const dispatch = useDispatch();
  const navigation = useNavigation<MarketsScreenProps['navigation']>();
  const currency = useSelector(currentCurrencySelector);
  const hasPrices = useSelector(hasPricesSelector);

  const open = () =>
    navigation.navigate(EScreens.Wallet, {
      screen: EScreens.Transfers,
      params: dispatch(activateMarketToken(token)),
      // The home screen stays below the page, and an open page is reused.
      initial: false,
      pop: true,
    });
  const cap = marketCap > 0 && displayNumberAsCurrency(marketCap, currency).toUpperCase();
  return (
    <TokenItem
      iconurl={iconurl}
      title={name || symbol}
      subtitle={cap ? `${symbol} · ${cap}` : symbol}
      rightTitle={hasPrices ? displayInCurrency(price, currency) : '—'}
      rightSubtitle={<PriceChangePercent percent={priceChangePercent} />}
      titlePriority={EItemRowPriority.right}
      subtitlePriority={EItemRowPriority.right}
      onPressHandler={open}
    />
  );
}

/** A refresh replaces the records of all tokens, but only rows with changed values render again. */
export const MarketToken = memo(
  MarketRow,
  (shown, next) => next.canRenderLater || equal(shown.token, next.token),
);

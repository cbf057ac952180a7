import { useNavigation } from '@react-navigation/native';
import equal from 'fast-deep-equal';
import { memo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { displayInCurrency } from '@/lib/numbers/displayInCurrency';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { useDispatch, useSelector } from '@/store/hooks';
import { hasPricesSelector } from '@/store/selectors/dataAvailability';
import { currentCurrencySelector } from '@/store/selectors/settings';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import type { WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { TokenBalanceItem } from './TokenBalanceItem';

interface Props {
  token: WalletAsset;
  /** Called instead of opening the asset's page. */
  afterPressCallback?: () => void;
  titleStyle?: StyleProp<TextStyle>;
}

/** A row for one of the wallet's assets, with its price. */
function AssetRow({ token, afterPressCallback, titleStyle }: Props) {
  const { symbol, contract, chain, price } = token;
  const dispatch = useDispatch();
  const navigation = useNavigation<WalletScreenProps<'WalletMain'>['navigation']>();
  const hasPrices = useSelector(hasPricesSelector);
  const currency = useSelector(currentCurrencySelector);

  const open = () => {
    dispatch(setActiveAssetActionCreator({ symbol, contract, chain }));
    if (afterPressCallback) afterPressCallback();
    else navigation.navigate(EScreens.Transfers);
  };
  return (
    <TokenBalanceItem
      token={token}
      subtitle={hasPrices ? displayInCurrency(price, currency) : '—'}
      titleStyle={titleStyle}
      onPressHandler={open}
    />
  );
}

/** A refresh replaces all objects. They are compared by value, so that only changed rows render again. */
export const AssetToken = memo(AssetRow, equal);

import { useNavigation } from '@react-navigation/native';
import { memo } from 'react';
import { isSwapContract } from '@/components/tokens/isSwapContract';
import { TokenBalanceItem } from '@/components/tokens/TokenBalanceItem';
import { W_WIDTH } from '@/platform/layout/constants';
import { setActiveAssetActionCreator } from '@/store/activeAsset/actions';
import { useDispatch, useSelector } from '@/store/hooks';
import { activeAssetChainSelector } from '@/store/selectors/activeAsset';
import type { WalletAsset } from '@/store/selectors/walletAsset';
import { useTranslation } from '@/translations/translate';
import { ETokenActionTypes, type WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/** On the narrowest phones an arrow would leave too little room for the names and the amounts. */
const HAS_ARROW = W_WIDTH >= 360;

interface Props {
  token: WalletAsset;
  /** What the token is chosen for. Without it a press does nothing. */
  type?: ETokenActionTypes;
}

/** The row of a token. A press continues the action for which the token is chosen. */
export const TransferToken = memo(function TransferToken({ token, type }: Props) {
  const { symbol, contract, chain = '' } = token;
  const translate = useTranslation();
  const dispatch = useDispatch();
  const navigation = useNavigation<WalletScreenProps<'Tokens'>['navigation']>();
  const sourceChain = useSelector(activeAssetChainSelector);

  const choose = () => {
    if (!type) return;
    // In a move between the Tavro chains, the source's token stays the active asset.
    if (type !== ETokenActionTypes.crossChainSwapDestination) {
      dispatch(setActiveAssetActionCreator({ symbol, contract, chain: token.chain }));
    }
    switch (type) {
      case ETokenActionTypes.send:
        return navigation.navigate(EScreens.SendAsset);
      case ETokenActionTypes.receive:
        return navigation.navigate(EScreens.Receive, { symbol });
      case ETokenActionTypes.crossChainSwapSource:
        return navigation.push(EScreens.Tokens, {
          title: translate('titles.destinationChain'),
          actionType: ETokenActionTypes.crossChainSwapDestination,
        });
      case ETokenActionTypes.crossChainSwapDestination:
        return navigation.navigate(EScreens.SendAsset, {
          initialRoute: EScreens.SelectAmount,
          chain: sourceChain,
          recipient: { acc: chain },
        });
      default:
        throw new Error('Curren chain is not supported');
    }
  };
  return (
    <TokenBalanceItem
      token={token}
      // A token without a name already has its symbol as the title.
      subtitle={token.name || isSwapContract(token) ? symbol : undefined}
      withRightArrow={HAS_ARROW}
      onPressHandler={choose}
    />
  );
});

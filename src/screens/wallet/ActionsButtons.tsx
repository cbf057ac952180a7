import { useNavigation } from '@react-navigation/native';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { ArrowIcon } from '@/components/Icons/ArrowIcon';
import { ExchangeIcon } from '@/components/Icons/ExchangeIcon';
import { MoneyIcon } from '@/components/Icons/MoneyIcon';
import { usePurchase } from '@/components/purchase/usePurchase';
import { PressArea } from '@/components/UI/PressArea';
import { Text } from '@/components/UI/Text';
import { faded } from '@/components/UI/tabs/faded';
import { useFocusedTab } from '@/components/UI/tabs/tabsContext';
import { useHasScreen } from '@/hooks/useHasScreen';
import { openUrl } from '@/lib/links';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { useTranslation } from '@/translations/translate';
import { ETokenActionTypes, type WalletScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { Colors, FontFamily, FontSize, LineHeight, MetricsSizes } from '@/types/theme';
import { useActionsButtonsAnimatedMeasurements } from './headerAnimation';
import { EWalletRoutes } from './walletTabs';

interface Action {
  title: string;
  icon: ReactElement;
  onPress: () => void;
  isShown: boolean;
  /** It keeps its place, so that no other button moves there under the finger. */
  isPending?: boolean;
}

/** What can be done with the wallet. A button whose screen is not there yet is left out. */
export function ActionsButtons() {
  const translate = useTranslation();
  const navigation = useNavigation<WalletScreenProps<'WalletMain'>['navigation']>();
  const hasScreen = useHasScreen();
  const { isBuySupported, buy, infoSheet } = usePurchase();
  const isOnNfts = useFocusedTab() === EWalletRoutes.nfts;

  const { isNorvixWallet, isTavroWallet } = appService.wallet;
  const { NORVIXSWAP_URL } = appService.constants;

  const pickToken = (title: string, actionType: ETokenActionTypes) =>
    navigation.navigate(EScreens.Tokens, { title, actionType });
  const swap = () => {
    if (NORVIXSWAP_URL) openUrl(NORVIXSWAP_URL);
    else pickToken(translate('titles.sourceChain'), ETokenActionTypes.crossChainSwapSource);
  };
  const canSwap = isNorvixWallet
    ? target !== 'ios'
    : isTavroWallet && hasScreen(EScreens.SendAsset);

  const actions: Action[] = [
    {
      title: translate('buttons.send'),
      icon: <ArrowIcon direction="up-right" />,
      onPress: () =>
        isOnNfts
          ? navigation.navigate(EScreens.SendNFT)
          : pickToken(translate('buttons.send'), ETokenActionTypes.send),
      isShown: hasScreen(isOnNfts ? EScreens.SendNFT : EScreens.SendAsset),
    },
    {
      title: translate('buttons.receive'),
      icon: <ArrowIcon />,
      onPress: () =>
        isOnNfts
          ? navigation.navigate(EScreens.ReceiveNFT)
          : pickToken(translate('titles.receive'), ETokenActionTypes.receive),
      isShown: hasScreen(isOnNfts ? EScreens.ReceiveNFT : EScreens.Receive),
    },
    {
      title: translate('buttons.buy'),
      icon: <MoneyIcon />,
      onPress: buy,
      isShown: isBuySupported !== false && !isOnNfts,
      isPending: isBuySupported === undefined,
    },
    {
      title: translate(isTavroWallet ? 'buttons.swap.tavro' : 'buttons.swap.norvix'),
      icon: <ExchangeIcon size={16} />,
      onPress: swap,
      isShown: canSwap && !isOnNfts,
    },
  ];

  const { opacityValue, scaleValue } = useActionsButtonsAnimatedMeasurements();
  const look = useAnimatedStyle(() => ({
    ...faded(opacityValue.get()),
    transform: [{ scale: scaleValue.get() }],
  }));
  return (
    <>
      <Animated.View style={[styles.row, look]} testID="ActionsButtons">
        {actions
          .filter(({ isShown }) => isShown)
          .map(({ title, icon, onPress, isPending }) => (
            <PressArea
              key={title}
              onPress={onPress}
              disabled={isPending}
              reach={MetricsSizes.tiny}
              style={[styles.button, isPending && styles.pending]}
              testID={`ActionsButtons-${title}`}
            >
              <View style={styles.icon}>{icon}</View>
              <Text
                style={styles.title}
                numberOfLines={1}
                adjustsFontSizeToFit
                minimumFontScale={0.6}
                allowFontScaling={false}
              >
                {title}
              </Text>
            </PressArea>
          ))}
      </Animated.View>
      {infoSheet}
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'center' },
  button: { width: 75, marginHorizontal: MetricsSizes.tiny, alignItems: 'center' },
  pending: { opacity: 0.4 },
  icon: {
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: Colors.white,
  },
  title: {
    marginTop: MetricsSizes.extraTiny,
    textAlign: 'center',
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.tiny,
    lineHeight: LineHeight.large,
    color: Colors.white,
  },
});

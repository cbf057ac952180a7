import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { RotatingArrowBottomIcon } from '@/components/Icons/RotatingArrowBottomIcon';
import { TickIcon } from '@/components/Icons/TickIcon';
import { ContextMenu } from '@/components/UI/menu/ContextMenu';
import { EIconTypes, getIconConfig, iOSSymbols } from '@/components/UI/menu/iconConfig';
import { Text } from '@/components/UI/Text';
import { useAppContext } from '@/hooks/useAppContext';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { appService } from '@/services/appService';
import { useDispatch, useSelector } from '@/store/hooks';
import { isTestNetworksEnabledSelector } from '@/store/selectors/settings';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';

const checkMark =
  target === 'ios' ? (
    getIconConfig(EIconTypes.system, iOSSymbols.checkmark)
  ) : (
    <TickIcon color={Colors.black} />
  );

/** Shows the current network and lets the user change it. */
export function NetworkSwitcher() {
  const { switchChain } = useAppContext();
  const dispatch = useDispatch();
  const actor = useSelector(currentAuthSelector)?.actor;
  const isTestNetworksEnabled = useSelector(isTestNetworksEnabledSelector);
  const [shouldRotate, setShouldRotate] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `networkDict` depends on isTestNetworksEnabled
  const networks = useMemo(
    () =>
      appService.networkDict.map(({ key, value }) => ({
        title: value,
        icon: key === appService.wallet.chainName ? checkMark : undefined,
        onPress: () => void switchChain(key, dispatch, actor),
      })),
    [isTestNetworksEnabled, switchChain, dispatch, actor],
  );
  return (
    <ContextMenu
      optionsWrapperStyle={styles.menu}
      itemsList={networks}
      handleMenuVisibility={setShouldRotate}
      buttonWrapper={styles.frame}
      buttonContent={
        <View style={styles.content}>
          <Text style={styles.name} numberOfLines={1} maxFontSizeMultiplier={1.2}>
            {appService.constants.CURRENT_NET_DISPLAY_NAME}
          </Text>
          <RotatingArrowBottomIcon shouldRotate={shouldRotate} />
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  frame: {
    paddingLeft: MetricsSizes.regular,
    paddingRight: MetricsSizes.small,
    borderWidth: 1,
    borderColor: Colors.whiteWithOpacity30,
    borderRadius: 18,
  },
  content: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.tiny, height: 34 },
  // White text would show through a translucent menu.
  menu: { opacity: 1 },
  name: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.regular, color: Colors.white },
});

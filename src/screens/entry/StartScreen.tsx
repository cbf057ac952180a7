import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { NorvixLogoIcon } from '@/components/Icons/NorvixLogoIcon';
import { getNetworkIcon, getNetworkIconSource } from '@/components/Icons/networkIcons';
import { RotatingArrowBottomIcon } from '@/components/Icons/RotatingArrowBottomIcon';
import { SmallArrowLeftIcon } from '@/components/Icons/SmallArrowLeftIcon';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { Button, EButtonTheme } from '@/components/UI/Button';
import { ButtonIcon } from '@/components/UI/ButtonIcon';
import { ContextMenu } from '@/components/UI/menu/ContextMenu';
import { EIconTypes, getIconConfig } from '@/components/UI/menu/iconConfig';
import { ProductName } from '@/components/UI/ProductName';
import { Text } from '@/components/UI/Text';
import { useAppContext } from '@/hooks/useAppContext';
import { useStatusBar } from '@/hooks/useStatusBar';
import { W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { target } from '@/platform/target';
import { appService } from '@/services/appService';
import { safelyGoBack } from '@/services/navigation';
import { useDispatch } from '@/store/hooks';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { ChainName } from '@/types/chains';
import type { RootScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { useSignOutOnFocus } from './useSignOutOnFocus';
import { useStoredLogin } from './useStoredLogin';

/** The first screen for a user who is not signed in. */
export function StartScreen({ navigation }: RootScreenProps<'Start'>) {
  useStatusBar('light-content');
  const isInWallet = useSignOutOnFocus(navigation);
  const translate = useTranslation();
  const logIn = useStoredLogin(navigation);

  // The buttons would appear for a moment, and look as if the user had been signed out.
  if (isInWallet) return <View style={styles.page} />;
  return (
    <SafeAreaView style={styles.page} testID="StartScreen-Wrapper">
      <BlurredCirclesBackground horizontalFlipped />
      <View style={styles.bar}>
        {target === 'web' && (
          <ButtonIcon
            icon={<SmallArrowLeftIcon color={Colors.white} />}
            onPress={safelyGoBack(navigation)}
            accessibilityLabel={translate('screenReader.back')}
          />
        )}
        <View style={styles.networks}>
          <NetworkMenu />
        </View>
      </View>
      <View style={styles.title}>
        <NorvixLogoIcon />
        <ProductName size={FontSize.huge} />
        <Text style={styles.subtitle}>
          {translate('descriptions.digitalWallet').toLocaleUpperCase()}
        </Text>
      </View>
      <View style={styles.buttons}>
        <Button
          title={translate('buttons.signup')}
          theme={EButtonTheme.light}
          onPress={() => navigation.navigate(EScreens.NewAccount)}
          style={styles.button}
          testID="StartScreen-Signup_Button"
        />
        <Button
          title={translate('buttons.login')}
          theme={EButtonTheme.lightOutline}
          onPress={logIn}
          style={styles.button}
          testID="StartScreen-Import_Button"
        />
      </View>
    </SafeAreaView>
  );
}

const networkIcon = (name: ChainName) =>
  target === 'ios'
    ? getIconConfig(EIconTypes.require, getNetworkIconSource(name))
    : getNetworkIcon(name) || undefined;

function NetworkMenu() {
  const { resetAppStateWithNewChain } = useAppContext();
  const dispatch = useDispatch();
  const [isOpen, setOpen] = useState(false);
  return (
    <ContextMenu
      handleMenuVisibility={setOpen}
      buttonContent={
        <View style={styles.network}>
          <Text style={styles.networkName}>{appService.constants.CURRENT_NET_DISPLAY_NAME}</Text>
          <RotatingArrowBottomIcon shouldRotate={isOpen} />
        </View>
      }
      itemsList={appService.networkDict.map(({ key, value }) => ({
        title: value,
        icon: networkIcon(key),
        onPress: () => void resetAppStateWithNewChain(key, dispatch),
      }))}
    />
  );
}

const BAR_HEIGHT = 56;

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: Colors.black },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    height: BAR_HEIGHT,
    paddingHorizontal: MetricsSizes.medium,
  },
  networks: { marginLeft: 'auto' },
  network: { flexDirection: 'row', alignItems: 'center', gap: MetricsSizes.tiny },
  networkName: {
    fontFamily: FontFamily.inter.medium,
    fontSize: FontSize.regular,
    color: Colors.white,
  },
  title: {
    flex: 1,
    alignItems: 'center',
    gap: MetricsSizes.tiny,
    marginTop: W_HEIGHT * 0.35 - BAR_HEIGHT,
  },
  subtitle: {
    fontSize: FontSize.small,
    letterSpacing: 3,
    color: Colors.philippineSilver,
  },
  buttons: {
    flexDirection: 'row',
    gap: 16,
    paddingHorizontal: MetricsSizes.medium,
    // The page itself ends above Android's navigation bar.
    paddingBottom: layoutHelper.selectIOS(
      layoutHelper.getSafeAreaBottomMargin(),
      MetricsSizes.medium,
    ),
  },
  button: { flex: 1 },
});

import {
  type BottomTabNavigationOptions,
  createBottomTabNavigator,
} from '@react-navigation/bottom-tabs';
import {
  getFocusedRouteNameFromRoute,
  type ParamListBase,
  type RouteProp,
} from '@react-navigation/native';
import { type ReactElement, useCallback, useEffect, useState } from 'react';
import type { ViewStyle } from 'react-native';
import { SelectAccountModal } from '@/components/accounts/SelectAccountModal';
import { ChartIcon } from '@/components/Icons/ChartIcon';
import { HomeIcon } from '@/components/Icons/HomeIcon';
import { KeyIcon } from '@/components/Icons/KeyIcon';
import { ScannerIcon } from '@/components/Icons/ScannerIcon';
import { UserIcon } from '@/components/Icons/UserIcon';
import { useAppContext } from '@/hooks/useAppContext';
import { useAskForKey } from '@/hooks/useAskForKey';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import { setAuthActionCreator } from '@/store/applicationStatus/actions';
import { useDispatch, useRepositories, useSelector } from '@/store/hooks';
import { Colors, MetricsSizes } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import type { MainScreenProps, TabRoutes } from '@/types/routes';
import { EScreens } from '@/types/screens';
import { ErrorBoundary } from './ErrorBoundary';
import { tabScreens } from './screens';
import { AccountNamePrompt } from './tabs/AccountNamePrompt';
import { InviteFriendsProvider } from './tabs/InviteFriendsProvider';
import { MarketsStack } from './tabs/MarketsStack';
import { leavesMainToRoot } from './tabs/mainSlot';
import { SettingsStack } from './tabs/SettingsStack';
import { TabBarButton } from './tabs/TabBarButton';
import { TabBarProfileButton } from './tabs/TabBarProfileButton';
import { TermsGate } from './tabs/TermsGate';
import { TAB_BAR_POSITION, tabBar } from './tabs/tabBar';
import { useDeepLinks } from './tabs/useDeepLinks';
import { useLinkSessions } from './tabs/useLinkSessions';
import { useWalletConnectEventsManager } from './tabs/useWalletConnectEventsManager';
import { WalletStack } from './tabs/WalletStack';

const Tab = createBottomTabNavigator<TabRoutes>();
const Empty = () => null;

/** Pages that need the whole height of the screen. */
const pagesWithoutTabBar: ReadonlySet<string> = new Set([
  EScreens.SendAsset,
  EScreens.AddTokenRecipient,
  EScreens.Receive,
  EScreens.ReceiveNFT,
  EScreens.ProfileSettings,
  EScreens.AccountVerification,
  EScreens.BackupWallet,
  EScreens.Authorization,
  EScreens.Connections,
  EScreens.Staking,
  EScreens.TavroStaking,
  EScreens.Tokens,
  EScreens.NFTTemplate,
  EScreens.SendNFT,
  EScreens.ChooseCollection,
  EScreens.ChooseTemplate,
  EScreens.ChooseAssets,
  EScreens.ConfirmSendingNFT,
  EScreens.PortfolioWebView,
]);

const getTabBarVisibility = (route: RouteProp<ParamListBase>): boolean =>
  !pagesWithoutTabBar.has(getFocusedRouteNameFromRoute(route) ?? route.name);

/** The height of an icon with the line below it that marks the open tab. */
const ICON_SIZE = 36;

const iconOf =
  (Icon: typeof HomeIcon): BottomTabNavigationOptions['tabBarIcon'] =>
  ({ focused, color }) => <Icon isActive={focused} color={color} size={ICON_SIZE} />;

const tabBarStyle: ViewStyle = {
  borderTopWidth: 0,
  elevation: 0,
  backgroundColor: Colors.white,
  marginBottom: layoutHelper.selectIphoneWithMonobrowOrDynamicIsland(0, MetricsSizes.medium),
};
const hidden: ViewStyle = { display: 'none' };

const screenOptions: BottomTabNavigationOptions = {
  headerShown: false,
  tabBarShowLabel: false,
  tabBarActiveTintColor: Colors.black,
  tabBarInactiveTintColor: Colors.gray,
  tabBarStyle,
  tabBarPosition: TAB_BAR_POSITION,
  tabBarIconStyle: { height: ICON_SIZE, marginTop: MetricsSizes.extraTiny },
  sceneStyle: { backgroundColor: Colors.white },
};

const tabLayout = ({ children }: { children: ReactElement }) => (
  <ErrorBoundary>{children}</ErrorBoundary>
);

/** In the web build the tabs open only for an account with a key. */
const guarded: BottomTabNavigationOptions = target === 'web' ? { tabBarButton: TabBarButton } : {};

/** The tabs of the signed-in part. */
export function TabNavigator({ navigation }: MainScreenProps<'MainTab'>) {
  const { initialTab = EScreens.Wallet, initialTabParams } = useAppContext();
  const hasKey = useSelector((state) => Boolean(currentAuthSelector(state)?.selectedWaKey));
  const repositories = useRepositories();
  const translate = useTranslation();
  const [isSwitcherOpen, setSwitcherOpen] = useState(false);
  const openSwitcher = useCallback(() => setSwitcherOpen(true), []);
  useAskForKey(navigation);
  // These hooks run here and not around the PIN screen: no request may show before the wallet is
  // unlocked.
  useDeepLinks();
  useLinkSessions();
  useWalletConnectEventsManager();

  const dispatch = useDispatch();
  const isSignedIn = useSelector((state) => Boolean(currentAuthSelector(state)));
  useEffect(() => {
    // The flag must not be set earlier: the log-in pages open the tabs for anybody who has it.
    if (isSignedIn) dispatch(setAuthActionCreator(true));
  }, [isSignedIn, dispatch]);

  useEffect(() => {
    // Signing opens the PIN screen, for which it needs the navigation.
    if (target !== 'web') repositories.transaction.setNavigationToSignatureProvider(navigation);
  }, [repositories, navigation]);

  // A start without a key opens the page that takes one. A later log-in comes with a key of its
  // own.
  const firstTab = hasKey ? EScreens.Wallet : initialTab;
  const tab = <Name extends keyof TabRoutes>(name: Name) => ({
    name,
    initialParams: name === firstTab ? (initialTabParams as Partial<TabRoutes[Name]>) : undefined,
  });

  return (
    <InviteFriendsProvider>
      <Tab.Navigator
        initialRouteName={firstTab}
        backBehavior="none"
        screenOptions={screenOptions}
        screenLayout={tabLayout}
        tabBar={tabBar}
        UNSTABLE_router={leavesMainToRoot}
      >
        <Tab.Screen
          {...tab(EScreens.Wallet)}
          component={WalletStack}
          options={({ route }) => ({
            ...guarded,
            tabBarIcon: iconOf(HomeIcon),
            tabBarAccessibilityLabel: translate('titles.wallet'),
            tabBarStyle: [tabBarStyle, !getTabBarVisibility(route) && hidden],
          })}
        />
        <Tab.Screen
          {...tab(EScreens.Markets)}
          component={MarketsStack}
          options={{
            ...guarded,
            tabBarIcon: iconOf(ChartIcon),
            tabBarAccessibilityLabel: translate('titles.markets'),
          }}
        />
        <Tab.Screen
          name={EScreens.Main}
          component={Empty}
          options={{ tabBarButton: () => <TabBarProfileButton open={openSwitcher} /> }}
        />
        {tabScreens.Scanner && (
          <Tab.Screen
            {...tab(EScreens.Scanner)}
            component={tabScreens.Scanner}
            options={{
              tabBarIcon: iconOf(ScannerIcon),
              tabBarAccessibilityLabel: translate('buttons.scanQRCode'),
            }}
          />
        )}
        {tabScreens.Devices && (
          <Tab.Screen
            {...tab(EScreens.Devices)}
            component={tabScreens.Devices}
            options={{
              tabBarIcon: iconOf(KeyIcon),
              tabBarAccessibilityLabel: translate('titles.devices'),
            }}
          />
        )}
        <Tab.Screen
          {...tab(EScreens.Settings)}
          component={SettingsStack}
          options={{
            ...guarded,
            tabBarIcon: iconOf(UserIcon),
            tabBarAccessibilityLabel: translate('titles.SettingsMain'),
          }}
        />
      </Tab.Navigator>
      <AccountNamePrompt />
      <SelectAccountModal isOpen={isSwitcherOpen} onClose={() => setSwitcherOpen(false)} />
      <TermsGate />
    </InviteFriendsProvider>
  );
}

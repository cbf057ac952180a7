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
import { useReloadOnReturn } from '@/hooks/useReloadOnReturn';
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
import { letRootNavigatorOpenMain } from './tabs/letRootNavigatorOpenMain';
import { MarketsStack } from './tabs/MarketsStack';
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
const EmptyScreen = () => null;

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

const renderIcon =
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

/** In the web build, tabs with these options open only after the user has typed a key or chosen a passkey. */
const requiresKey: BottomTabNavigationOptions =
  target === 'web' ? { tabBarButton: TabBarButton } : {};

/** The tabs of the signed-in part of the app. */
export function TabNavigator({ navigation }: MainScreenProps<'MainTab'>) {
  const { initialTab = EScreens.Wallet, initialTabParams } = useAppContext();
  const hasKey = useSelector((state) => Boolean(currentAuthSelector(state)?.selectedWaKey));
  const repositories = useRepositories();
  const translate = useTranslation();
  const [isSwitcherOpen, setSwitcherOpen] = useState(false);
  const openSwitcher = useCallback(() => setSwitcherOpen(true), []);
  useAskForKey(navigation);
  useReloadOnReturn();
  // These hooks run here and not in `MainStack`, which also contains the PIN screen: no request may
  // be shown before the wallet is unlocked.
  useDeepLinks();
  useLinkSessions();
  useWalletConnectEventsManager();

  const dispatch = useDispatch();
  const isSignedIn = useSelector((state) => Boolean(currentAuthSelector(state)));
  useEffect(() => {
    // This marks the wallet as open. It must not happen before the PIN has been entered: if the
    // wallet is open, the start pages send the user straight to these tabs.
    if (isSignedIn) dispatch(setAuthActionCreator(true));
  }, [isSignedIn, dispatch]);

  useEffect(() => {
    // Signing opens the PIN screen, for which it needs the navigation.
    if (target !== 'web') repositories.transaction.setNavigationToSignatureProvider(navigation);
  }, [repositories, navigation]);

  // If the account had no key when the app started, `initialTab` is the page on which the user
  // enters one. After a later log-in there is a key, and the wallet opens.
  const firstTab = hasKey ? EScreens.Wallet : initialTab;
  const tabProps = <Name extends keyof TabRoutes>(name: Name) => ({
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
        UNSTABLE_router={letRootNavigatorOpenMain}
      >
        <Tab.Screen
          {...tabProps(EScreens.Wallet)}
          component={WalletStack}
          options={({ route }) => ({
            ...requiresKey,
            tabBarIcon: renderIcon(HomeIcon),
            tabBarAccessibilityLabel: translate('titles.wallet'),
            tabBarStyle: [tabBarStyle, !getTabBarVisibility(route) && hidden],
          })}
        />
        <Tab.Screen
          {...tabProps(EScreens.Markets)}
          component={MarketsStack}
          options={{
            ...requiresKey,
            tabBarIcon: renderIcon(ChartIcon),
            tabBarAccessibilityLabel: translate('titles.markets'),
          }}
        />
        {/* This tab is never opened: its place in the bar holds the account button. Navigation to `Main`
            opens the route of the same name in the root navigator. */}
        <Tab.Screen
          name={EScreens.Main}
          component={EmptyScreen}
          options={{ tabBarButton: () => <TabBarProfileButton openSwitcher={openSwitcher} /> }}
        />
        {tabScreens.Scanner && (
          <Tab.Screen
            {...tabProps(EScreens.Scanner)}
            component={tabScreens.Scanner}
            options={{
              tabBarIcon: renderIcon(ScannerIcon),
              tabBarAccessibilityLabel: translate('buttons.scanQRCode'),
            }}
          />
        )}
        {tabScreens.Devices && (
          <Tab.Screen
            {...tabProps(EScreens.Devices)}
            component={tabScreens.Devices}
            options={{
              tabBarIcon: renderIcon(KeyIcon),
              tabBarAccessibilityLabel: translate('titles.devices'),
            }}
          />
        )}
        <Tab.Screen
          {...tabProps(EScreens.Settings)}
          component={SettingsStack}
          options={{
            ...requiresKey,
            tabBarIcon: renderIcon(UserIcon),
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

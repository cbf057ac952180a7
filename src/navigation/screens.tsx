import type { ParamListBase, RouteConfig, StackNavigationState } from '@react-navigation/native';
import type {
  NativeStackNavigationEventMap,
  NativeStackNavigationOptions,
  NativeStackNavigationProp,
} from '@react-navigation/native-stack';
import { type ComponentType, createElement, type ReactElement } from 'react';
import type { HasScreen } from '@/hooks/useHasScreen';
import { target } from '@/platform/target';
import { AccountVerificationScreen } from '@/screens/accountVerification/AccountVerificationScreen';
import { ContactUsScreen } from '@/screens/contactUs/ContactUsScreen';
import { DevicesScreen } from '@/screens/devices/DevicesScreen';
import { ReceiveScreen } from '@/screens/receive/ReceiveScreen';
import { CurrencyScreen } from '@/screens/settings/CurrencyScreen';
import { LanguageScreen } from '@/screens/settings/LanguageScreen';
import { NetworkScreen } from '@/screens/settings/NetworkScreen';
import { SettingsScreen } from '@/screens/settings/SettingsScreen';
import { TokensScreen } from '@/screens/wallet/TokensScreen';
import { WalletScreen } from '@/screens/wallet/WalletScreen';
import { translate } from '@/translations/translate';
import { ETokenActionTypes, type SettingsRoutes, type WalletRoutes } from '@/types/routes';
import { litBlackHeader } from './headers';

// The pages of the signed-in part. One that is added here has its route, and the buttons and rows
// that lead to it appear.

type StackScreens<Routes extends ParamListBase> = {
  [Name in keyof Routes]?: Omit<
    RouteConfig<
      Routes,
      Name,
      StackNavigationState<Routes>,
      NativeStackNavigationOptions,
      NativeStackNavigationEventMap,
      NativeStackNavigationProp<Routes, Name>
    >,
    'name'
  >;
};

export const walletScreens: StackScreens<WalletRoutes> = {
  WalletMain: { component: WalletScreen },
  Tokens: {
    component: TokensScreen,
    options: ({ route: { params } }) => ({
      gestureEnabled: false,
      animation:
        params.actionType === ETokenActionTypes.crossChainSwapDestination
          ? 'default'
          : 'slide_from_bottom',
    }),
  },
  Receive: {
    component: ReceiveScreen,
    options: ({ route: { params } }) => ({
      ...litBlackHeader,
      title: `${translate('titles.receive')} ${params.symbol}`,
      animation: 'slide_from_right',
    }),
  },
};

export const settingsScreens: StackScreens<SettingsRoutes> = {
  SettingsMain: {
    component: SettingsScreen,
    options: () => ({ title: translate('titles.SettingsMain'), headerLeft: () => null }),
  },
  Currency: {
    component: CurrencyScreen,
    options: () => ({ title: translate('titles.Currency') }),
  },
  Language: {
    component: LanguageScreen,
    options: () => ({ title: translate('titles.Language') }),
  },
  Network: {
    component: NetworkScreen,
    options: () => ({ title: translate('buttons.chain') }),
  },
  AccountVerification: {
    component: AccountVerificationScreen,
    options: () => ({ title: translate('titles.AccountVerification') }),
  },
  ContactUs: {
    component: ContactUsScreen,
    options: () => ({ title: translate('titles.ContactUs') }),
  },
};

/** Pages that are tabs by themselves. */
export const tabScreens = target === 'web' ? { Devices: DevicesScreen } : {};

const names = new Set([walletScreens, settingsScreens, tabScreens].flatMap(Object.keys));
export const hasMainScreen: HasScreen = (name) => names.has(name);

/** The children of a stack. */
export const routesOf = <Routes extends ParamListBase>(
  Screen: (config: never) => null,
  screens: StackScreens<Routes>,
): ReactElement[] =>
  Object.entries(screens).map(([name, screen]) =>
    createElement(Screen as ComponentType<object>, { key: name, name, ...screen }),
  );

import type { ParamListBase, RouteConfig, StackNavigationState } from '@react-navigation/native';
import type {
  NativeStackNavigationEventMap,
  NativeStackNavigationOptions,
  NativeStackNavigationProp,
} from '@react-navigation/native-stack';
import { type ComponentType, createElement, type ReactElement } from 'react';
import { target } from '@/platform/target';
import { translate } from '@/translations/translate';
import { ETokenActionTypes, type SettingsRoutes, type WalletRoutes } from '@/types/routes';
import { litBlackHeader } from './headers';
import { lazyScreen } from './lazyScreen';

// The screens of the signed-in part. One that is added here has its route, and the buttons, rows and
// tabs that lead to it appear.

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

/** For the children of a navigator. */
export const routesOf = <Routes extends ParamListBase>(
  Screen: (config: never) => null,
  screens: StackScreens<Routes>,
): ReactElement[] =>
  Object.entries(screens).map(([name, screen]) =>
    createElement(Screen as ComponentType<object>, { key: name, name, ...screen }),
  );

/** Tabs that are single pages. */
export const tabScreens = {
  Devices:
    target === 'web'
      ? lazyScreen(async () => (await import('@/screens/devices/DevicesScreen')).DevicesScreen)
      : undefined,
};

export const walletScreens: StackScreens<WalletRoutes> = {
  WalletMain: {
    component: lazyScreen(async () => (await import('@/screens/wallet/WalletScreen')).WalletScreen),
  },
  Tokens: {
    component: lazyScreen(async () => (await import('@/screens/wallet/TokensScreen')).TokensScreen),
    options: ({ route: { params } }) => ({
      gestureEnabled: false,
      animation:
        params.actionType === ETokenActionTypes.crossChainSwapDestination
          ? 'default'
          : 'slide_from_bottom',
    }),
  },
  Receive: {
    component: lazyScreen(
      async () => (await import('@/screens/receive/ReceiveScreen')).ReceiveScreen,
    ),
    options: ({ route: { params } }) => ({
      ...litBlackHeader,
      title: `${translate('titles.receive')} ${params.symbol}`,
      animation: 'slide_from_right',
    }),
  },
};

export const settingsScreens: StackScreens<SettingsRoutes> = {
  SettingsMain: {
    component: lazyScreen(
      async () => (await import('@/screens/settings/SettingsScreen')).SettingsScreen,
    ),
    options: () => ({ title: translate('titles.SettingsMain'), headerLeft: undefined }),
  },
  Currency: {
    component: lazyScreen(
      async () => (await import('@/screens/settings/CurrencyScreen')).CurrencyScreen,
    ),
    options: () => ({ title: translate('titles.Currency') }),
  },
  Language: {
    component: lazyScreen(
      async () => (await import('@/screens/settings/LanguageScreen')).LanguageScreen,
    ),
    options: () => ({ title: translate('titles.Language') }),
  },
  Network: {
    component: lazyScreen(
      async () => (await import('@/screens/settings/NetworkScreen')).NetworkScreen,
    ),
    options: () => ({ title: translate('buttons.chain') }),
  },
};

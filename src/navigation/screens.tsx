import type { ParamListBase, RouteConfig, StackNavigationState } from '@react-navigation/native';
import type {
  NativeStackNavigationEventMap,
  NativeStackNavigationOptions,
  NativeStackNavigationProp,
} from '@react-navigation/native-stack';
import { type ComponentType, createElement, type ReactElement } from 'react';
import { isParamsFromScanner } from '@/hooks/sendFlow';
import { target } from '@/platform/target';
import { WalletScreen } from '@/screens/wallet/WalletScreen';
import { appService } from '@/services/appService';
import { translate } from '@/translations/translate';
import { ETokenActionTypes, type SettingsRoutes, type WalletRoutes } from '@/types/routes';
import { blackHeader, blackHeaderWithGlow, CloseButton } from './headers';
import { lazyScreen } from './lazyScreen';

// The pages of the signed-in part of the app. All but the home screen are lazy, so that the
// balances do not wait for their code.

type StackScreens<Routes extends ParamListBase> = {
  [Name in keyof Routes]: Omit<
    RouteConfig<
      Routes,
      Name,
      StackNavigationState<Routes>,
      NativeStackNavigationOptions,
      NativeStackNavigationEventMap,
      NativeStackNavigationProp<Routes, Name>
    >,
    'name'
  > & {
    /**
     * Whether the page exists for this family and target. The function runs again after each switch
     * of the network.
     */
    exists?: () => boolean;
  };
};

export const walletScreens: StackScreens<WalletRoutes> = {
  WalletMain: { component: WalletScreen },
  Transfers: {
    component: lazyScreen(async () => (await import('@/screens/asset/Transfers')).Transfers),
    options: { animation: 'slide_from_right' },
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
  SendAsset: {
    component: lazyScreen(async () => (await import('./SendAssetStack')).SendAssetStack),
    options: ({ route: { params } }) =>
      isParamsFromScanner(params)
        ? { gestureEnabled: false, animation: 'slide_from_bottom' }
        : { animation: 'slide_from_right' },
  },
  NFTCollectionDetails: {
    component: lazyScreen(
      async () => (await import('@/screens/nft/collection/CollectionDetails')).CollectionDetails,
    ),
    options: { animation: 'slide_from_right' },
  },
  NFTTemplate: {
    component: lazyScreen(
      async () => (await import('./NFTTemplateNavigator')).NFTTemplateNavigator,
    ),
    options: { animation: 'slide_from_right' },
  },
  SendNFT: {
    component: lazyScreen(async () => (await import('./SendNFTStack')).SendNFT),
    options: { gestureEnabled: false, animation: 'slide_from_bottom' },
  },
  ReceiveNFT: {
    component: lazyScreen(
      async () => (await import('@/screens/nft/receive/ReceiveNFT')).ReceiveNFT,
    ),
    options: () => ({
      ...blackHeaderWithGlow,
      headerLeft: () => <CloseButton />,
      title: `${translate('titles.receive')} NFT`,
      gestureEnabled: false,
      animation: 'slide_from_bottom',
    }),
  },
  Receive: {
    component: lazyScreen(
      async () => (await import('@/screens/receive/ReceiveScreen')).ReceiveScreen,
    ),
    options: ({ route: { params } }) => ({
      ...blackHeaderWithGlow,
      title: `${translate('titles.receive')} ${params.symbol}`,
      animation: 'slide_from_right',
    }),
  },
  TavroStaking: {
    exists: () => appService.wallet.isTavroWallet,
    component: lazyScreen(async () => (await import('./TavroStakingStack')).TavroStaking),
    options: { animation: 'slide_from_right' },
  },
  StakingRewards: {
    component: lazyScreen(
      async () => (await import('@/screens/stakingRewards/StakingRewards')).StakingRewards,
    ),
    options: { gestureEnabled: false, animation: 'slide_from_bottom' },
  },
  Staking: {
    exists: () => appService.wallet.isNorvixWallet,
    component: lazyScreen(async () => (await import('./StakingStack')).Staking),
    options: { animation: 'slide_from_right' },
  },
  PortfolioWebView: {
    exists: () => target === 'ios',
    component: lazyScreen(
      async () => (await import('@/screens/portfolio/PortfolioWebView')).PortfolioWebView,
    ),
    options: () => ({
      ...blackHeader,
      title: translate('titles.portfolioOverview'),
      headerLeft: () => <CloseButton />,
      animation: 'slide_from_bottom',
    }),
  },
};

const AuthorizationScreen = lazyScreen(
  async () => (await import('@/screens/linkedSites/AuthorizationScreen')).AuthorizationScreen,
);

export const settingsScreens: StackScreens<SettingsRoutes> = {
  SettingsMain: {
    component: lazyScreen(
      async () => (await import('@/screens/settings/SettingsScreen')).SettingsScreen,
    ),
    options: () => ({ title: translate('titles.SettingsMain'), headerLeft: () => null }),
  },
  ProfileSettings: {
    component: lazyScreen(
      async () => (await import('@/screens/profile/ProfileSettingsScreen')).ProfileSettingsScreen,
    ),
    options: () => ({ title: translate('titles.ProfileSettings') }),
  },
  BackupWallet: {
    exists: () => target !== 'web',
    component: lazyScreen(
      async () => (await import('./tabs/BackupWalletNavigator')).BackupWalletNavigator,
    ),
    options: () => ({ title: translate('titles.BackupWallet') }),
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
  DerivationPath: {
    component: lazyScreen(
      async () => (await import('@/screens/settings/DerivationPath')).DerivationPath,
    ),
    options: () => ({ title: translate('titles.DerivationPath') }),
  },
  AccountVerification: {
    component: lazyScreen(
      async () =>
        (await import('@/screens/accountVerification/AccountVerificationScreen'))
          .AccountVerificationScreen,
    ),
    options: () => ({ title: translate('titles.AccountVerification') }),
  },
  Authorization: {
    component: AuthorizationScreen,
    options: () => ({ title: translate('titles.Authorization') }),
  },
  Connections: {
    component: AuthorizationScreen,
    options: () => ({ title: translate('titles.Connections') }),
  },
  ContactUs: {
    component: lazyScreen(
      async () => (await import('@/screens/contactUs/ContactUsScreen')).ContactUsScreen,
    ),
    options: () => ({ title: translate('titles.ContactUs') }),
  },
};

/** Pages that fill a tab of their own. */
export const tabScreens =
  target === 'web'
    ? {
        Devices: lazyScreen(
          async () => (await import('@/screens/devices/DevicesScreen')).DevicesScreen,
        ),
      }
    : {
        Scanner: lazyScreen(
          async () => (await import('@/screens/scanner/ScannerScreen')).ScannerScreen,
        ),
      };

const existingScreens = (screens: object) =>
  Object.entries(screens as Record<string, { exists?: () => boolean }>).filter(
    ([, { exists }]) => exists?.() ?? true,
  );

/** Creates the screen elements of a stack. */
export const createScreens = <Routes extends ParamListBase>(
  Screen: (config: never) => null,
  screens: StackScreens<Routes>,
): ReactElement[] =>
  existingScreens(screens).map(([name, { exists: _, ...screen }]) =>
    createElement(Screen as ComponentType<{ name: string }>, { key: name, name, ...screen }),
  );

import {
  getPathFromState,
  getStateFromPath,
  type LinkingOptions,
  type ParamListBase,
} from '@react-navigation/native';
import { target } from '@/platform/target';
import { navigationRef } from '@/services/navigation';
import { EScreens } from '@/types/screens';
import { keepRoutesOpenedByUrl } from './urlRoutes';

interface ScreenPaths {
  [route: string]: string | { path: string; initialRouteName?: string; screens: ScreenPaths };
}

/** The URL paths of the web build's pages, nested like the navigators. */
export const SCREEN_PATHS: ScreenPaths = {
  [EScreens.GetStarted]: '/getStarted',
  [EScreens.Start]: '/start',
  [EScreens.Main]: {
    path: '/',
    screens: {
      [EScreens.MainTab]: {
        path: '/',
        screens: {
          [EScreens.Wallet]: {
            path: '/',
            screens: {
              [EScreens.WalletMain]: '/',
              [EScreens.Transfers]: 'assets/info',
              [EScreens.Tokens]: 'tokens',
              [EScreens.Receive]: 'assets/receive',
              [EScreens.Staking]: {
                path: 'assets/stake',
                screens: {
                  [EScreens.SelectStakingAmount]: 'amount',
                  [EScreens.SelectValidators]: 'producers',
                  [EScreens.StakingComplete]: 'result',
                },
              },
              [EScreens.NFTCollectionDetails]: 'nfts/collection',
              [EScreens.NFTTemplate]: {
                path: 'nfts/item',
                screens: { [EScreens.NFTTemplateMain]: '', [EScreens.NFTFullscreenImage]: 'image' },
              },
              [EScreens.ReceiveNFT]: 'nfts/receive',
              [EScreens.SendNFT]: {
                path: 'nfts/send',
                screens: {
                  [EScreens.ChooseCollection]: 'collection',
                  [EScreens.ChooseTemplate]: 'template',
                  [EScreens.ChooseAssets]: 'assets',
                  [EScreens.AddNFTRecipient]: 'recipient',
                  [EScreens.ConfirmSendingNFT]: 'confirmation',
                  [EScreens.SendingNFTResult]: 'result',
                },
              },
              [EScreens.SendAsset]: {
                path: 'assets/send',
                screens: {
                  [EScreens.AddTokenRecipient]: 'recipient',
                  [EScreens.SelectAmount]: 'amount',
                  [EScreens.Confirmation]: 'confirmation',
                  [EScreens.SendingTokenResult]: 'result',
                },
              },
            },
          },
          [EScreens.Markets]: {
            path: 'markets',
            screens: { [EScreens.MarketsList]: '/' },
          },
          [EScreens.Settings]: {
            path: 'settings',
            initialRouteName: EScreens.SettingsMain,
            screens: {
              [EScreens.SettingsMain]: '/',
              [EScreens.ProfileSettings]: '/profile',
              [EScreens.AccountVerification]: '/verification',
              [EScreens.Authorization]: '/linkedSites',
              [EScreens.Connections]: '/connections',
              [EScreens.ContactUs]: '/contactUs',
              // The web build has no backup page. These URLs are reserved for it.
              [EScreens.BackupWallet]: {
                path: '/backup',
                screens: {
                  [EScreens.EnterBackupPhrase]: 'phrase',
                  [EScreens.BackupScreen]: 'revealed',
                },
              },
            },
          },
          [EScreens.Devices]: {
            path: 'devices',
            screens: { [EScreens.Devices]: '' },
          },
        },
      },
      [EScreens.AuthTransaction]: 'auth',
    },
  },
  [EScreens.NewAccount]: {
    path: 'signup',
    screens: {
      [EScreens.TermsAndConditions]: 'termsAndConditions',
      [EScreens.Username]: 'username',
      [EScreens.PublicName]: 'publicName',
      [EScreens.RecoveryPhrase]: 'phrase',
      [EScreens.VerifyPhrase]: 'verifyPhrase',
      [EScreens.AccountBackupComplete]: 'accountBackupComplete',
      [EScreens.CreateAccount]: 'email',
      [EScreens.VerifyEmail]: 'verifyEmail',
    },
  },
  [EScreens.ImportAccount]: {
    path: 'login',
    screens: { [EScreens.WelcomeBack]: '' },
  },
  [EScreens.AccessDenied]: 'accessDenied',
};

export const getPathWithoutQuery = (path: string): string => path.split('?', 1)[0] ?? '';

/**
 * Only the web build has URLs. They carry no params in either direction: a param may be a secret or
 * a function, and nobody outside the app may choose it.
 */
export const linking: LinkingOptions<ParamListBase> = {
  enabled: target === 'web',
  prefixes: [],
  config: { screens: SCREEN_PATHS },
  getPathFromState: (state, options) => getPathWithoutQuery(getPathFromState(state, options)),
  getStateFromPath: (path, options) =>
    keepRoutesOpenedByUrl(getStateFromPath(getPathWithoutQuery(path), options)),
};

/**
 * The linking options for a navigator whose first page is given as its initial state. With
 * `linking` it would still parse the first URL, only to discard the result. That is slow, because the
 * first parsing compiles a pattern for every page.
 */
export const linkingAfterStart: LinkingOptions<ParamListBase> = {
  ...linking,
  getStateFromPath: (path, options) =>
    navigationRef.isReady() ? linking.getStateFromPath?.(path, options) : undefined,
};

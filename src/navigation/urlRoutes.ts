import type { NavigationState, PartialState } from '@react-navigation/native';
import type {
  ImportAccountRoutes,
  MainRoutes,
  MarketsRoutes,
  RootRoutes,
  SettingsRoutes,
  TabRoutes,
  WalletRoutes,
} from '@/types/routes';

type WithoutParams<Routes> = Routes extends unknown
  ? { [Name in keyof Routes]: undefined extends Routes[Name] ? Name : never }[keyof Routes]
  : never;

type Routes =
  | RootRoutes
  | ImportAccountRoutes
  | MainRoutes
  | TabRoutes
  | WalletRoutes
  | MarketsRoutes
  | SettingsRoutes;

/**
 * The routes that a URL alone can open. After a reload the browser's history consists of URLs only:
 * params are gone, and so is unsaved state such as the active asset. A route that is not listed
 * here can rely on both.
 */
const routesOpenedByUrl: ReadonlySet<string> = new Set<WithoutParams<Routes>>([
  'GetStarted',
  'Start',
  'NewAccount',
  'ImportAccount',
  'WelcomeBack',
  'AccessDenied',
  'Main',
  'AuthTransaction',
  'MainTab',
  'Wallet',
  'WalletMain',
  'Markets',
  'MarketsList',
  'Devices',
  'Settings',
  'SettingsMain',
  'ProfileSettings',
  'AccountVerification',
  'Authorization',
  'Connections',
  'ContactUs',
  'BackupWallet',
]);

type State = PartialState<NavigationState>;

/**
 * Removes from a navigation state all routes that a URL alone cannot open. The stack around a
 * removed route then starts at its first screen.
 */
export function keepRoutesOpenedByUrl(state: State | undefined): State | undefined {
  const routes = (state?.routes ?? [])
    .filter(({ name }) => routesOpenedByUrl.has(name))
    .map(({ state: nested, ...route }) => {
      const rest = keepRoutesOpenedByUrl(nested);
      return rest ? { ...route, state: rest } : route;
    });
  return routes.length > 0 ? { index: routes.length - 1, routes } : undefined;
}

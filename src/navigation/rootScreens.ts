import { AccessDeniedScreen } from '@/screens/accessDenied/AccessDeniedScreen';
import { GetStartedScreen } from '@/screens/entry/GetStartedScreen';
import { StartScreen } from '@/screens/entry/StartScreen';
import { lazyScreen } from './lazyScreen';

/** What a visitor sees first, and the large parts behind it. Those are loaded apart. */
export const rootScreens = {
  GetStarted: GetStartedScreen,
  Start: StartScreen,
  NewAccount: lazyScreen(async () => (await import('./NewAccountStack')).NewAccountStack),
  ImportAccount: lazyScreen(async () => (await import('./ImportAccountStack')).ImportAccountStack),
  Main: lazyScreen(async () => (await import('./MainStack')).MainStack),
  AccessDenied: AccessDeniedScreen,
};

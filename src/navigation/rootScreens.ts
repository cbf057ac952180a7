import { AccessDeniedScreen } from '@/screens/accessDenied/AccessDeniedScreen';
import { lazyScreen } from './lazyScreen';

/** The ways in, and the signed-in part. */
export const rootScreens = {
  GetStarted: lazyScreen(
    async () => (await import('@/screens/entry/GetStartedScreen')).GetStartedScreen,
  ),
  Start: lazyScreen(async () => (await import('@/screens/entry/StartScreen')).StartScreen),
  ImportAccount: lazyScreen(async () => (await import('./ImportAccountStack')).ImportAccountStack),
  Main: lazyScreen(async () => (await import('./MainStack')).MainStack),
  AccessDenied: AccessDeniedScreen,
};

import { lazyScreen } from './lazyScreen';

/**
 * The large parts of the app that a visitor does not see first. Their code is loaded separately.
 */
export const rootScreens = {
  NewAccount: lazyScreen(async () => (await import('./NewAccountStack')).NewAccountStack),
  ImportAccount: lazyScreen(async () => (await import('./ImportAccountStack')).ImportAccountStack),
  Main: lazyScreen(async () => (await import('./MainStack')).MainStack),
};

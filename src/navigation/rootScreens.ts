import { lazyScreen } from './lazyScreen';

/** The large parts behind what a visitor sees first. They are loaded apart. */
export const rootScreens = {
  NewAccount: lazyScreen(async () => (await import('./NewAccountStack')).NewAccountStack),
  ImportAccount: lazyScreen(async () => (await import('./ImportAccountStack')).ImportAccountStack),
  Main: lazyScreen(async () => (await import('./MainStack')).MainStack),
};

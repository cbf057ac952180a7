import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationState,
  type ParamListBase,
} from '@react-navigation/native';
import { target } from '@/platform/target';
import { EScreens } from '@/types/screens';

/** The root navigator, for code that belongs to no screen. */
export const navigationRef = createNavigationContainerRef<ParamListBase>();

/** Does nothing until the root navigator has been rendered. */
export function navigate(screen: string, params?: object): void {
  if (navigationRef.isReady()) navigationRef.navigate(screen, params);
}

/** The navigation state after a log-in: the wallet's tabs, and no screen beneath them. */
export const onlyTabs = {
  index: 0,
  routes: [{ name: EScreens.Main, state: { routes: [{ name: EScreens.MainTab }] } }],
};

/**
 * Closes the wallet's tabs and opens the log-in or the sign-up. The user stays signed in until another account opens:
 * going back leads to the start page, which opens the tabs again.
 */
export function leaveTabsFor(name: 'ImportAccount' | 'NewAccount', params?: object): void {
  const root = navigationRef.getRootState();
  if (!root) return;
  const routes = [...root.routes.slice(0, -1), { name: EScreens.Start }, { name, params }];
  // With the same key and one more route, the browser's Back button leads back to the wallet, too.
  const reset = CommonActions.reset({ ...root, index: routes.length - 1, routes });
  navigationRef.dispatch({ ...reset, target: root.key });
}

/**
 * Creates an action that replaces all screens of a stack by one. The stack keeps its key: with a
 * new key the browser's Back button would open the old screens again.
 */
export const onlyScreen = (name: EScreens, params?: object) => (stack: NavigationState) =>
  CommonActions.reset({ ...stack, index: 0, routes: [{ name, params }] });

interface Navigation {
  canGoBack(): boolean;
  goBack(): void;
}

const DOUBLE_PRESS_MS = 200;
/** The screen that was left less than `DOUBLE_PRESS_MS` ago. Only Android needs it. */
let justLeft: Navigation | undefined;

/**
 * Closes a screen that the app has finished with, such as the PIN screen. Unlike `safelyGoBack` this
 * also works right after another screen was left.
 */
export function leaveScreen(navigation?: Navigation): void {
  if (!navigation?.canGoBack() || navigation === justLeft) return;
  if (target !== 'android') {
    navigation.goBack();
    return;
  }
  justLeft = navigation;
  requestAnimationFrame(() => navigation.goBack());
  setTimeout(() => {
    if (justLeft === navigation) justLeft = undefined;
  }, DOUBLE_PRESS_MS);
}

/**
 * Creates the handler of a screen's back button. On Android two quick presses go back only one
 * screen. All handlers share one guard, since the second press may meet the button of the screen
 * beneath.
 */
export const safelyGoBack = (navigation?: Navigation) => (): void => {
  if (!justLeft) leaveScreen(navigation);
};

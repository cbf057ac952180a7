import {
  CommonActions,
  createNavigationContainerRef,
  type NavigationState,
  type ParamListBase,
} from '@react-navigation/native';
import { target } from '@/platform/target';
import { EScreens } from '@/types/screens';

/** The root navigator, for code that has no screen at hand. */
export const navigationRef = createNavigationContainerRef<ParamListBase>();

/** Does nothing until the root navigator is there. */
export function navigate(screen: string, params?: object): void {
  if (navigationRef.isReady()) navigationRef.navigate(screen, params);
}

/** What is open when the user has come in: the wallet's tabs, and nothing beneath them. */
export const onlyTabs = {
  index: 0,
  routes: [{ name: EScreens.Main, state: { routes: [{ name: EScreens.MainTab }] } }],
};

/**
 * To dispatch: leaves one screen in a stack. The stack keeps its key, without which the browser's
 * history would keep the other screens, and its Back button would open them again.
 */
export const onlyScreen = (name: EScreens, params?: object) => (stack: NavigationState) =>
  CommonActions.reset({ ...stack, index: 0, routes: [{ name, params }] });

interface Navigation {
  canGoBack(): boolean;
  goBack(): void;
}

const GUARD_MS = 200;
/** The screen that has been left within that time, on Android. */
let justLeft: Navigation | undefined;

/** For the app's own way back, as from the PIN screen. It happens even right after a press. */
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
  }, GUARD_MS);
}

/**
 * The handler of a screen's back button. On Android two quick presses go back one screen, also when
 * the second one meets a header that was drawn anew, or the button of the screen beneath: all
 * handlers have one guard.
 */
export const safelyGoBack = (navigation?: Navigation) => (): void => {
  if (!justLeft) leaveScreen(navigation);
};

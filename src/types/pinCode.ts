import type { NavigationAction, NavigationState, PartialState } from '@react-navigation/native';

/** The methods that a screen's navigation and the root navigator's ref have in common. */
export interface PinCodeNavigation {
  navigate(screen: string, params?: object): void;
  reset(state: PartialState<NavigationState>): void;
  dispatch(action: NavigationAction): void;
  canGoBack(): boolean;
  goBack(): void;
}

type OnEnterSuccess = (navigation: PinCodeNavigation, pin: string) => void;

/**
 * The PIN reaches other code only as an argument of `onEnterSuccess`, which must also close the PIN
 * screen.
 */
export interface PinCodeRouteParams {
  /** Called with a PIN that opens the stored keys, or that was just chosen. The screen does not await it. */
  onEnterSuccess?: OnEnterSuccess;
  /** Handles a press of Android's back button, which then reaches no other handler. */
  onBackPress?: (navigation: PinCodeNavigation) => void;
  /** Called whenever the screen has closed: after a correct PIN, after Back, or because the app closed it. */
  onClosed?: () => void;
  /** If this is false, the PIN must be typed. */
  isBiometricsEnabled?: boolean;
}

/**
 * On Android the route `Main` opens with the PIN screen. An `onEnterSuccess` that is given here is called
 * instead of the one in `PinCodeRouteParams`.
 */
export interface MainRouteParams {
  onEnterSuccess?: OnEnterSuccess;
}

import type { NavigationAction, NavigationState, PartialState } from '@react-navigation/native';

/** What both a screen's navigation and the handle of the root navigator can do. */
export interface PinCodeNavigation {
  navigate(screen: string, params?: object): void;
  reset(state: PartialState<NavigationState>): void;
  dispatch(action: NavigationAction): void;
  canGoBack(): boolean;
  goBack(): void;
}

type OnEnterSuccess = (navigation: PinCodeNavigation, pin: string) => void;

/**
 * How the PIN reaches what needs it: as an argument of these functions, and in no other way. The
 * PIN screen stays until they close it.
 */
export interface PinCodeRouteParams {
  /** Called, and not waited for, with a PIN that opens the stored keys, or that was just chosen. */
  onEnterSuccess?: OnEnterSuccess;
  /** Takes the press of Android's back button, which then goes no further. */
  onBackPress?: (navigation: PinCodeNavigation) => void;
  /** Called when the screen has gone, which can happen without any press. */
  onClosed?: () => void;
  /** With false the PIN has to be typed. */
  isBiometricsEnabled?: boolean;
}

/** On Android the main part of the app opens on the PIN screen. This comes before its own function. */
export interface MainRouteParams {
  onEnterSuccess?: OnEnterSuccess;
}

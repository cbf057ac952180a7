import { requireNativeModule, requireOptionalNativeModule } from 'expo';
import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import { BackHandler, Linking } from 'react-native';
import { target } from './target';

/** As shown to the user: the version, on phones followed by the build number in parentheses. */
export const appVersion = `${nativeApplicationVersion} (${nativeBuildVersion})`;

/** Ends the app. Does nothing in the browser. Untried on a device. */
export function exitApp(): void {
  // React Native has no way out of an app on an iPhone; modules/app-exit holds ours.
  if (target === 'ios') requireNativeModule<{ exit(): void }>('AppExit').exit();
  else BackHandler.exitApp();
}

/** Opens the system settings at the page of this app. */
export const openAppSettings = (): Promise<void> => Linking.openSettings();

/** Whether the iPhone's app runs on a Mac: see modules/ios-app-on-mac. Untried on a device. */
export const isIosAppOnMac = (): boolean =>
  requireOptionalNativeModule<{ isIosAppOnMac(): boolean }>('IsIosAppOnMac')?.isIosAppOnMac() ??
  false;

import { requireNativeModule, requireOptionalNativeModule } from 'expo';
import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import { Linking } from 'react-native';

/** As shown to the user: the version, on phones followed by the build number in parentheses. */
export const appVersion = `${nativeApplicationVersion} (${nativeBuildVersion})`;

/** Ends the app: see modules/app-exit. Does nothing in the browser. Untried on a device. */
export const exitApp = (): void => requireNativeModule<{ exit(): void }>('AppExit').exit();

/** Opens the system settings at the page of this app. */
export const openAppSettings = (): Promise<void> => Linking.openSettings();

/** Whether the iPhone's app runs on a Mac: see modules/ios-app-on-mac. Untried on a device. */
export const isIosAppOnMac = (): boolean =>
  requireOptionalNativeModule<{ isIosAppOnMac(): boolean }>('IsIosAppOnMac')?.isIosAppOnMac() ??
  false;

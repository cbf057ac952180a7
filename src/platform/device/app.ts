import { requireNativeModule, requireOptionalNativeModule } from 'expo';
import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import { Linking } from 'react-native';

/** The version that the user sees. On phones the build number follows in parentheses. */
export const appVersion = `${nativeApplicationVersion} (${nativeBuildVersion})`;

/** Closes the app through modules/app-exit, which has not been tried on a device. */
export const exitApp = (): void => requireNativeModule<{ exit(): void }>('AppExit').exit();

/** Opens this app's page of the system settings. */
export const openAppSettings = (): Promise<void> => Linking.openSettings();

/** Returns whether the iPhone app runs on a Mac. modules/ios-app-on-mac has not been tried on one. */
export const isIosAppOnMac = (): boolean =>
  requireOptionalNativeModule<{ isIosAppOnMac(): boolean }>('IsIosAppOnMac')?.isIosAppOnMac() ??
  false;

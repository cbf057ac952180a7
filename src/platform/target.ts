import { Platform } from 'react-native';

export type Target = 'android' | 'ios' | 'web';

/** What this build is to its user. Every product decision asks this, never `Platform.OS`. */
export const target: Target = Platform.OS === 'ios' ? 'ios' : 'android';

/** For mechanics only: wheel, hover, keyboard focus. */
export const inBrowser: boolean = false;

/** 0 where there is no Android. */
export const androidApiLevel: number = Platform.OS === 'android' ? Platform.Version : 0;

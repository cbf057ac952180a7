import { Platform } from 'react-native';

export type Target = 'android' | 'ios' | 'web';

/** The product that the user sees. Where the products differ, check this, and never `Platform.OS`. */
export const target: Target = Platform.OS === 'ios' ? 'ios' : 'android';

/** Use this only for technical differences, such as the mouse wheel, hover and keyboard focus. */
export const inBrowser: boolean = false;

/** Android's API level, or 0 on other systems. */
export const androidApiLevel: number = Platform.OS === 'android' ? Platform.Version : 0;

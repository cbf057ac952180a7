import { getDefaultHeaderHeight } from '@react-navigation/elements';
import { Dimensions, PixelRatio, Platform } from 'react-native';
import { type Target, target } from '../target';
import { windowAtStart } from './windowAtStart';

interface Size {
  width: number;
  height: number;
}

/** The sizes that the device reports at the start, in points. */
export interface Measures {
  target: Target;
  window: Size;
  screenHeight: number;
  /** Returns the user's current text size; 1 is the standard. */
  fontScale(): number;
  isPad?: boolean;
  isTV?: boolean;
  insets: { top: number; bottom: number };
  /** Returns the height of the navigation library's own header, including the status bar. */
  headerHeight(window: Size, statusBarHeight: number): number;
}

export const measures: Measures = {
  target,
  window: Dimensions.get('window'),
  screenHeight: Dimensions.get('screen').height,
  fontScale: () => PixelRatio.getFontScale(),
  isPad: Platform.OS === 'ios' && Platform.isPad,
  isTV: Platform.isTV,
  insets: windowAtStart.insets ?? { top: 0, bottom: 0 },
  headerHeight: (window, statusBarHeight) => getDefaultHeaderHeight(window, false, statusBarHeight),
};

import { getDefaultHeaderHeight } from '@react-navigation/elements';
import { Dimensions } from 'react-native';
import { simulated } from '../simulated';
import { target } from '../target';
import type { Measures } from './measures';

export const measures: Measures = {
  target,
  window: simulated?.size ?? Dimensions.get('window'),
  screenHeight: (simulated?.size ?? Dimensions.get('screen')).height,
  // The browser scales the whole page by itself.
  fontScale: () => 1,
  androidStatusBarHeight: () => 0,
  insets: { top: 0, bottom: 0 },
  headerHeight: (window, statusBarHeight) => getDefaultHeaderHeight(window, false, statusBarHeight),
};

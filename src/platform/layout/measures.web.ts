import { getDefaultHeaderHeight } from '@react-navigation/elements';
import { Dimensions } from 'react-native';
import { simulatedPhone } from '../simulatedPhone';
import { target } from '../target';
import type { Measures } from './measures';

export const measures: Measures = {
  target,
  window: simulatedPhone?.size ?? Dimensions.get('window'),
  screenHeight: (simulatedPhone?.size ?? Dimensions.get('screen')).height,
  // The browser scales the whole page by itself.
  fontScale: () => 1,
  insets: simulatedPhone?.insets ?? { top: 0, bottom: 0 },
  headerHeight: (window, statusBarHeight) => getDefaultHeaderHeight(window, false, statusBarHeight),
};

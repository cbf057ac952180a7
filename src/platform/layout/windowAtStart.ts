import { type EdgeInsets, initialWindowMetrics } from 'react-native-safe-area-context';

/** The parts of the window that the system's bars cover. `Root` sets them if they are not known at the start. */
export const windowAtStart: { insets: EdgeInsets | undefined } = {
  insets: initialWindowMetrics?.insets,
};

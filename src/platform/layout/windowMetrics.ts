import { initialWindowMetrics, type Metrics } from 'react-native-safe-area-context';

/** The frame and the insets of the window at the start. They are null until Android has laid it out. */
export const windowMetrics: { atStart: Metrics | null } = { atStart: initialWindowMetrics };

import { requireOptionalNativeModule } from 'expo';

/** An instant on a clock that keeps running while the device sleeps, and that ignores changes of the date. */
export interface MonotonicInstant {
  /** The clock restarts when the phone is switched on. Only instants of the same run can be compared. */
  run: string;
  milliseconds: number;
}

interface MonotonicClock {
  run(): string;
  milliseconds(): number;
}

// React Native's own clocks stop while the phone sleeps. modules/monotonic-clock has not been tried on
// a device.
const clock = requireOptionalNativeModule<MonotonicClock>('MonotonicClock');

/**
 * Measures how long the keypad is locked after wrong PINs. Returns undefined on iPhones, where the app has
 * no PIN.
 */
export const monotonicNow = (): MonotonicInstant | undefined =>
  clock ? { run: clock.run(), milliseconds: clock.milliseconds() } : undefined;

import { requireOptionalNativeModule } from 'expo';

/** An instant on the device's own clock, which goes on in its sleep and does not follow the date. */
export interface MonotonicInstant {
  /** The clock starts anew whenever the phone is switched on. Only instants of one run compare. */
  run: string;
  milliseconds: number;
}

interface MonotonicClock {
  run(): string;
  milliseconds(): number;
}

// React Native's clocks stand still while the phone sleeps. modules/monotonic-clock is untried on a device.
const clock = requireOptionalNativeModule<MonotonicClock>('MonotonicClock');

/** Nothing on iPhones, which have no use for it. */
export const monotonicNow = (): MonotonicInstant | undefined =>
  clock ? { run: clock.run(), milliseconds: clock.milliseconds() } : undefined;

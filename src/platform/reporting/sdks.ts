import { type AttributionSdk, attributionSdk } from './attributionSdk';
import { type CrashSdk, crashSdk } from './crashSdk';
import { type PushSdk, pushSdk } from './pushSdk';

export interface ReportingSdks {
  push: PushSdk;
  attribution: AttributionSdk;
  crashes: CrashSdk;
}

/**
 * An SDK may be called only if the settings contain its key: otherwise its package is neither bundled
 * nor linked (scripts/reportingPackages.js). None of them has been tried on a device.
 */
export const reportingSdks: Partial<ReportingSdks> = {
  push: pushSdk,
  attribution: attributionSdk,
  crashes: crashSdk,
};

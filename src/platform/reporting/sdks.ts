import { type AttributionSdk, attributionSdk } from './attributionSdk';
import { crashSdk, type ReportingService } from './crashSdk';
import { type PushSdk, pushSdk } from './pushSdk';

export interface ReportingSdks {
  push: PushSdk;
  attribution: AttributionSdk;
  crashes: ReportingService;
}

/**
 * Call one only if the settings hold its key: without that its package is neither bundled nor linked
 * (scripts/reportingPackages.js). Untried on a device.
 */
export const reportingSdks: Partial<ReportingSdks> = {
  push: pushSdk,
  attribution: attributionSdk,
  crashes: crashSdk,
};

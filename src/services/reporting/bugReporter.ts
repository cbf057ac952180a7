import { links } from '@/platform/links/links';
import type { CrashSdk } from '@/platform/reporting/crashSdk';
import { NORVIX_SUPPORT_URL } from '@/services/networks/endpoints';
import { settings } from '@/settings/settings';

let service: CrashSdk | undefined;

/** Has to be called before `init`, with the device's SDK. The web build has none. */
export function connectReportingService(connected: CrashSdk | undefined): void {
  service = connected;
}

/** Calls the service if there is one, and returns whether that worked. It never throws. */
function callService(use: (service: CrashSdk) => void): boolean {
  if (!service || !settings.reports.crashToken) return false;
  try {
    use(service);
    return true;
  } catch (error) {
    debug.error('Error in the reporting service', error);
    return false;
  }
}

export const bugReporter = {
  init(): void {
    callService((reporter) => reporter.init(settings.reports.crashToken));
  },
  logEvent(name: string): void {
    callService((reporter) => reporter.logEvent(name));
  },
  /** Opens the service's support dialog, or the help desk's web form if there is no service. */
  show(): void {
    if (callService((reporter) => reporter.show())) return;
    links
      .openInApp(NORVIX_SUPPORT_URL)
      .catch((error) => debug.error('Error opening the help desk', error));
  },
  /** Masks a view in the screenshots of bug reports. */
  addPrivateView(view: unknown): void {
    callService((reporter) => reporter.addPrivateView(view));
  },
};

import { links } from '@/platform/links/links';
import type { ReportingService } from '@/platform/reporting/crashSdk';
import { NORVIX_SUPPORT_URL } from '@/services/networks/endpoints';
import { settings } from '@/settings/settings';

let service: ReportingService | undefined;

/** The device's SDK is handed in before the start; the web build has none. */
export function connectReportingService(connected: ReportingService | undefined): void {
  service = connected;
}

/** Says whether the service was reached; its failures never come back to the caller. */
function reached(use: (service: ReportingService) => void): boolean {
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
    reached((reporter) => reporter.init(settings.reports.crashToken));
  },
  logEvent(name: string): void {
    reached((reporter) => reporter.logEvent(name));
  },
  /** Whoever asks for support gets it: without the service, the help desk's form opens. */
  show(): void {
    if (reached((reporter) => reporter.show())) return;
    links
      .openInApp(NORVIX_SUPPORT_URL)
      .catch((error) => debug.error('Error opening the help desk', error));
  },
  addPrivateView(view: unknown): void {
    reached((reporter) => reporter.addPrivateView(view));
  },
};

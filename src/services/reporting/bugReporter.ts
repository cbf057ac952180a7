import { links } from '@/platform/links';
import { NORVIX_SUPPORT_URL } from '@/services/networks/endpoints';
import { settings } from '@/settings/settings';

/** What the SDK of a crash- and feedback-reporting service does for the app. */
export interface ReportingService {
  init(token: string): void;
  logEvent(name: string): void;
  /** Opens the service's own screen, where the user writes to support. */
  show(): void;
  /** Masks a view in the pictures of the screen that a report carries. */
  addPrivateView(view: unknown): void;
}

let service: ReportingService | undefined;

/** No SDK is part of this build. One that is added is handed in here before the start. */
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

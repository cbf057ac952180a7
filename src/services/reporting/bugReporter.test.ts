/*
 * Checks when calls reach the crash service and when `show` falls back to the web page. The
 * service stays connected throughout, and only the token changes between the two halves.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { links } from '@/platform/links/links';
import { NORVIX_SUPPORT_URL } from '@/services/networks/endpoints';
import { settings } from '@/settings/settings';
import { bugReporter, connectReportingService } from './bugReporter';

afterEach(() => {
  connectReportingService(undefined);
  settings.reports.crashToken = '';
  vi.restoreAllMocks();
});

test('reports events only if the service is configured, and can always open a support page', () => {
  const open = vi.spyOn(links, 'openInApp').mockResolvedValue();
  const service = {
    init: vi.fn(),
    logEvent: vi.fn(() => {
      // The test would fail at `bugReporter.logEvent` if this error got through.
      throw new Error('offline');
    }),
    show: vi.fn(),
    addPrivateView: vi.fn(),
  };
  connectReportingService(service);

  bugReporter.init();
  bugReporter.show();
  expect(service.init).not.toHaveBeenCalled();
  expect(open).toHaveBeenCalledExactlyOnceWith(NORVIX_SUPPORT_URL);

  // No new connection is needed, since the token is read at each call.
  settings.reports.crashToken = 'token';
  bugReporter.init();
  bugReporter.logEvent('OnTransferSuccess');
  bugReporter.show();
  expect(service.init).toHaveBeenCalledWith('token');
  expect(service.logEvent).toHaveBeenCalledWith('OnTransferSuccess');
  expect(service.show).toHaveBeenCalledOnce();
  // Still the one call from before the token was set: the dialog of the service replaces the page.
  expect(open).toHaveBeenCalledOnce();
});

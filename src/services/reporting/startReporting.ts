import { reportingSdks } from '@/platform/reporting/sdks';
import { appService } from '@/services/appService';
import { appsFlyerService, connectAttributionService } from './attribution';
import { bugReporter, connectReportingService } from './bugReporter';
import { createCleverTap } from './push';

/**
 * Starts all services whose keys are in the settings. Returns a function that removes the
 * listeners of the attribution service.
 */
export function startReporting(): () => void {
  const { push, attribution, crashes } = reportingSdks;
  connectReportingService(crashes);
  bugReporter.init();
  if (push) createCleverTap(appService).connect(push);
  connectAttributionService(attribution);
  const stopListening = appsFlyerService.initListeners();
  appsFlyerService.init();
  return stopListening;
}

import { simulated } from '../simulated';
import type { ReportingSdks } from './sdks';

/** The web build has none of the services. */
export const reportingSdks: Partial<ReportingSdks> = simulated?.reportingSdks ?? {};

import { simulated } from '../simulated';
import type { ReportingSdks } from './sdks';

/** The web build uses none of these services. */
export const reportingSdks: Partial<ReportingSdks> = simulated?.reportingSdks ?? {};

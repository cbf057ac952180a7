import { simulatedPhone } from '../simulatedPhone';
import type { ReportingSdks } from './sdks';

/** The web build uses none of these services. */
export const reportingSdks: Partial<ReportingSdks> = simulatedPhone?.reportingSdks ?? {};

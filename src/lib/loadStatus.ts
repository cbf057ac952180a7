import { ERequestStatusType } from '@/types/enums';

export const isRequestPending = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.pending;

export const isRequestSuccess = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.success;

export const isRequestError = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.error;

/** Returns whether the first load has failed and no later update has succeeded. */
export const hasNeverLoaded = (first?: ERequestStatusType, update?: ERequestStatusType): boolean =>
  isRequestError(first) && !isRequestSuccess(update);

/** Returns the result of a load as `lastStatus`, or no change while the load is pending. */
export const lastStatusChange = (
  status: ERequestStatusType,
): { lastStatus?: ERequestStatusType } => (isRequestPending(status) ? {} : { lastStatus: status });

import { ERequestStatusType } from '@/types/enums';

export const isRequestPending = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.pending;

export const isRequestSuccess = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.success;

export const isRequestError = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.error;

/** Returns the status of the first load after an update: a successful update makes up for its failure. */
export const initStatusAfterUpdate = (
  initStatus: ERequestStatusType | undefined,
  updateStatus: ERequestStatusType,
): ERequestStatusType | undefined =>
  isRequestError(initStatus) && isRequestSuccess(updateStatus) ? updateStatus : initStatus;

/** Returns the result of a load as `lastStatus`, or no change while the load is pending. */
export const lastStatusUnlessPending = (
  status: ERequestStatusType,
): { lastStatus?: ERequestStatusType } => (isRequestPending(status) ? {} : { lastStatus: status });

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

/** Returns the change of `lastStatus`, which keeps the result of the last load while another is pending. */
export const outcomeOf = (status: ERequestStatusType): { lastStatus?: ERequestStatusType } =>
  isRequestPending(status) ? {} : { lastStatus: status };

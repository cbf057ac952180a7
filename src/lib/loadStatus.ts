import { ERequestStatusType } from '@/types/enums';

export const isRequestPending = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.pending;

export const isRequestSuccess = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.success;

export const isRequestError = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.error;

/** Whether the first load has failed and no update has made up for it. */
export const hasNeverLoaded = (first?: ERequestStatusType, update?: ERequestStatusType): boolean =>
  isRequestError(first) && !isRequestSuccess(update);

/** For state that remembers how its last load ended, also while the next one is pending. */
export const outcomeOf = (status: ERequestStatusType): { lastStatus?: ERequestStatusType } =>
  isRequestPending(status) ? {} : { lastStatus: status };

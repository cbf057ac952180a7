import { ERequestStatusType } from '@/types/enums';

export const isRequestPending = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.pending;

export const isRequestSuccess = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.success;

export const isRequestError = (status: ERequestStatusType | undefined): boolean =>
  status === ERequestStatusType.error;

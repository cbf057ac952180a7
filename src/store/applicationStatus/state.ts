import { EApplicationInitStates } from '@/types/enums';

export interface AppStatusState {
  /** Whether the wallet is open: the user has logged in and, on Android, entered the PIN. */
  isAuth: boolean;
  /** The status of the first load of data after the start. */
  initState: EApplicationInitStates;
}

export const DEFAULT_STATE_APP_STATUS: AppStatusState = {
  isAuth: false,
  initState: EApplicationInitStates.processing,
};

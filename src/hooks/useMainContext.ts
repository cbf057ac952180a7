import { createContext, type Dispatch, useContext } from 'react';
import { type Action, createAction } from '@/store/createAction';
import type { SigningRequestData } from '@/types/signingRequests';

export interface SigningRequestState {
  /** Opens the signing sheet, after the requests that came before. */
  openModal(data: SigningRequestData): void;
  /** From the opening of its sheet until it has been responded to. */
  requestData?: SigningRequestData;
}

/** The signing sheet and its request, for all screens of the signed-in part. */
export interface MainContextState {
  signingRequest: SigningRequestState;
}

export interface MainContextValue {
  state: MainContextState;
  dispatch: Dispatch<Action>;
}

export const EMainContextActionTypes = {
  SET_REQUEST_DATA: 'SIGNING_REQUEST/SET_REQUEST_DATA',
  RESET_REQUEST_DATA: 'SIGNING_REQUEST/RESET_REQUEST_DATA',
} as const;

export const setSigningRequestData = createAction<SigningRequestData>(
  EMainContextActionTypes.SET_REQUEST_DATA,
);
export const resetSigningRequestData = createAction(EMainContextActionTypes.RESET_REQUEST_DATA);

export const signingRequestSelector = (state: MainContextState) => state.signingRequest;
export const signingRequestDataSelector = (state: MainContextState) =>
  state.signingRequest.requestData;

export const MainContext = createContext<MainContextValue>({} as MainContextValue);

export const useMainContext = (): MainContextValue => useContext(MainContext);
export const useMainContextDispatch = (): Dispatch<Action> => useMainContext().dispatch;
export const useMainContextSelector = <Result>(
  selector: (state: MainContextState) => Result,
): Result => selector(useMainContext().state);

import { createContext, type Dispatch, useContext } from 'react';
import { type Action, createAction } from '@/store/createAction';
import type { SigningRequestData } from '@/types/signingRequests';

export interface SigningRequestState {
  /** Shows the request in the signing sheet, after all earlier requests. */
  openModal(data: SigningRequestData): void;
  /** The current request, from its arrival until the response has been sent. */
  requestData?: SigningRequestData;
  /** Whether the rows of the request's actions show a spinner in place of their images. */
  isAvatarsLoading?: boolean;
}

/** The signing sheet and its request, shared by all screens of the signed-in part. */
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
  SET_AVATARS_LOADING: 'SIGNING_REQUEST/SET_AVATARS_LOADING',
} as const;

export const setSigningRequestData = createAction<SigningRequestData>(
  EMainContextActionTypes.SET_REQUEST_DATA,
);
export const resetSigningRequestData = createAction(EMainContextActionTypes.RESET_REQUEST_DATA);
export const setAvatarsLoading = createAction<boolean>(EMainContextActionTypes.SET_AVATARS_LOADING);

export const signingRequestSelector = (state: MainContextState) => state.signingRequest;
export const signingRequestDataSelector = (state: MainContextState) =>
  state.signingRequest.requestData;
export const signingRequestIsAvatarsLoadingSelector = (state: MainContextState) =>
  state.signingRequest.isAvatarsLoading;

export const MainContext = createContext<MainContextValue>({} as MainContextValue);

export const useMainContext = (): MainContextValue => useContext(MainContext);
export const useMainContextDispatch = (): Dispatch<Action> => useMainContext().dispatch;
export const useMainContextSelector = <Result>(
  selector: (state: MainContextState) => Result,
): Result => selector(useMainContext().state);

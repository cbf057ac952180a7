import { type ReactNode, useMemo, useReducer } from 'react';
import {
  MainContext,
  type MainContextState,
  resetSigningRequestData,
  setAvatarsLoading,
  setSigningRequestData,
} from '@/hooks/useMainContext';
import type { Action } from '@/store/createAction';
import type { SigningRequestData } from '@/types/signingRequests';

export function mainContextReducer(state: MainContextState, action: Action): MainContextState {
  const { signingRequest } = state;
  if (setSigningRequestData.match(action)) {
    return { ...state, signingRequest: { ...signingRequest, requestData: action.payload } };
  }
  if (resetSigningRequestData.match(action)) {
    return { ...state, signingRequest: { ...signingRequest, requestData: undefined } };
  }
  if (setAvatarsLoading.match(action)) {
    return { ...state, signingRequest: { ...signingRequest, isAvatarsLoading: action.payload } };
  }
  return state;
}

interface Props {
  /** Only the function of the first render is used. */
  openSigningRequestModal: (data: SigningRequestData) => void;
  children: ReactNode;
}

export function MainContextProvider({ openSigningRequestModal, children }: Props) {
  const [state, dispatch] = useReducer(mainContextReducer, {
    signingRequest: { openModal: openSigningRequestModal },
  });
  const value = useMemo(() => ({ state, dispatch }), [state]);
  return <MainContext value={value}>{children}</MainContext>;
}

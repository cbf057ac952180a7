import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import { type ComponentType, createContext, useContext, useMemo, useReducer } from 'react';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';
import type { DelegateScreenProps } from '@/types/routes';

/** What one run of the wizard has gathered. It is never saved. */
interface DelegateContextState {
  validator?: ComposedValidator;
  /** An integer string with 9 decimals. */
  amount?: string;
  /** Picked in the balance source, with their locks as shown. Without them only free coins are staked. */
  utxos?: PChainUTXO[];
  /** Milliseconds since the epoch. */
  endDate?: number;
  rewardRecipient?: string;
  /** The P-Chain has committed it. */
  isDelegated?: boolean;
}

type SetContext = (fields: DelegateContextState) => void;

export const DelegateContext = createContext<DelegateContextState & { setContext: SetContext }>({
  setContext: () => {},
});

const merge = (state: DelegateContextState, fields: DelegateContextState) => ({
  ...state,
  ...fields,
});

/** The value for `DelegateContext`. */
export function useDelegateState() {
  const [state, setContext] = useReducer(merge, {});
  return useMemo(() => ({ ...state, setContext }), [state]);
}

export function useDelegateContext(): [DelegateContextState, SetContext] {
  const { setContext, ...state } = useContext(DelegateContext);
  return [state, setContext];
}

type Field = keyof DelegateContextState;
type StepProps<Needed extends Field> = DelegateScreenProps &
  DelegateContextState &
  Required<Pick<DelegateContextState, Needed>> & { setContext: SetContext };

/** A screen that can count on the choices that it names, and is given the context as props. */
export const stepAfter = <Needed extends Field>(
  needed: readonly Needed[],
  Step: ComponentType<StepProps<Needed>>,
) =>
  function LaterStep(props: DelegateScreenProps) {
    const context = useContext(DelegateContext);
    const isReady = needed.every((field) => context[field] !== undefined);
    return isReady ? <Step {...({ ...props, ...context } as StepProps<Needed>)} /> : null;
  };

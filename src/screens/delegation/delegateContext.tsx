import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import { type ComponentType, createContext, useContext, useMemo, useReducer } from 'react';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';
import type { DelegateScreenProps } from '@/types/routes';

/** The choices that the user makes in the delegation wizard. They are never saved. */
interface DelegateContextState {
  validator?: ComposedValidator;
  /** The amount in base units (9 decimals), as an integer string. */
  amount?: string;
  /**
   * The outputs that the user selected as the balance source, with the lock times that were shown.
   * Without a selection only unlocked coins are staked.
   */
  utxos?: PChainUTXO[];
  /** The end of the stake in milliseconds since the epoch. */
  endDate?: number;
  rewardRecipient?: string;
  /** Whether the P-Chain has committed the delegation. The result then replaces all steps. */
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

/** Creates the value for `DelegateContext`. */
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

/**
 * Wraps a step that needs choices from earlier steps. The step receives the context as props, and
 * is rendered only if these choices have been made.
 */
export const stepWithChoices = <Needed extends Field>(
  needed: readonly Needed[],
  Step: ComponentType<StepProps<Needed>>,
) =>
  function LaterStep(props: DelegateScreenProps) {
    const context = useContext(DelegateContext);
    const isReady = needed.every((field) => context[field] !== undefined);
    return isReady ? <Step {...({ ...props, ...context } as StepProps<Needed>)} /> : null;
  };

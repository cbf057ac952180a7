import type { PChainUTXO } from '@libs/tavro-client/kit/types';
import {
  type ComponentType,
  createContext,
  useContext,
  useEffect,
  useMemo,
  useReducer,
} from 'react';
import type { ComposedValidator } from '@/store/selectors/tavroDelegation';
import type { DelegateScreenProps } from '@/types/routes';

/** What one run of the wizard has gathered. It is never saved. */
interface DelegateContextState {
  validator?: ComposedValidator;
  /** An integer string with 9 decimals. */
  amount?: string;
  /** Absent when any output may be staked. */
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

/**
 * A screen that builds on earlier choices. The browser's Forward button can open it in a new run,
 * which has none: the wizard then starts at its first step.
 */
export const stepAfter = <Needed extends Field>(
  needed: readonly Needed[],
  Step: ComponentType<StepProps<Needed>>,
) =>
  function LaterStep(props: DelegateScreenProps) {
    const context = useContext(DelegateContext);
    const isReady = needed.every((field) => context[field] !== undefined);
    const { navigation } = props;
    useEffect(() => {
      if (!isReady && navigation.isFocused()) navigation.popToTop();
    }, [isReady, navigation]);
    return isReady ? <Step {...({ ...props, ...context } as StepProps<Needed>)} /> : null;
  };

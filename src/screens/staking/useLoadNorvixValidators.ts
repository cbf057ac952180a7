import { useEffect, useState } from 'react';
import { getFailureText } from '@/lib/errors';
import { toast } from '@/services/feedback/toast';
import { useDispatch } from '@/store/hooks';
import { getNorvixValidators } from '@/store/staking/operations';
import { translate } from '@/translations/translate';
import type { Producer } from '@/types/staking';

const NO_PRODUCERS: Producer[] = [];

/** Loads the validators, which Norvix calls producers, once for each visit of the screen. */
export function useLoadNorvixValidators() {
  const dispatch = useDispatch();
  const [validators, setValidators] = useState<Producer[]>();
  useEffect(() => {
    dispatch(getNorvixValidators()).then(setValidators, (error) => {
      setValidators(NO_PRODUCERS);
      toast.error(`${translate('errors.loadingValidators')} ${getFailureText(error)}`);
    });
  }, [dispatch]);
  return { validators: validators ?? NO_PRODUCERS, isLoading: validators === undefined };
}

import { useEffect, useState } from 'react';
import { getFailureText } from '@/lib/errors';
import { toast } from '@/services/feedback/toast';
import { useDispatch } from '@/store/hooks';
import { getNorvixValidators } from '@/store/staking/operations';
import { translate } from '@/translations/translate';
import type { Producer } from '@/types/staking';

const NONE: Producer[] = [];

/** The producers, loaded once for each visit of the screen. */
export function useLoadNorvixValidators() {
  const dispatch = useDispatch();
  const [validators, setValidators] = useState<Producer[]>();
  useEffect(() => {
    dispatch(getNorvixValidators()).then(setValidators, (error) => {
      setValidators(NONE);
      toast.error(`${translate('errors.loadingValidators')} ${getFailureText(error)}`);
    });
  }, [dispatch]);
  return { validators: validators ?? NONE, isLoading: validators === undefined };
}

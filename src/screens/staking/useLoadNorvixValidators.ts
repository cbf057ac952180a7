import { useEffect, useState } from 'react';
import { getFailureText } from '@/lib/errors';
import { toast } from '@/services/feedback/toast';
import { getAuthChainInfo } from '@/store/account/accountInfo';
import { useDispatch } from '@/store/hooks';
import { getNorvixValidators } from '@/store/staking/operations';
import { translate } from '@/translations/translate';
import type { Producer } from '@/types/staking';

const NO_PRODUCERS: Producer[] = [];

/**
 * Loads the validators, which Norvix calls producers, and the account's votes, once for each visit of the
 * screen. The button signs the shown votes again, so outdated ones would undo a later vote.
 */
export function useLoadNorvixValidators() {
  const dispatch = useDispatch();
  const [validators, setValidators] = useState<Producer[]>();
  useEffect(() => {
    const load = async () => {
      const [producers, areVotesRead] = await Promise.all([
        dispatch(getNorvixValidators()),
        dispatch(getAuthChainInfo()),
      ]);
      if (!areVotesRead) throw new Error(translate('errors.rpcError'));
      return producers;
    };
    load().then(setValidators, (error) => {
      setValidators(NO_PRODUCERS);
      toast.error(`${translate('errors.loadingValidators')} ${getFailureText(error)}`);
    });
  }, [dispatch]);
  return { validators: validators ?? NO_PRODUCERS, isLoading: validators === undefined };
}

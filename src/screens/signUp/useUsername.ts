import { useEffect, useState } from 'react';
import { SEARCH_QUERY_DEBOUNCE } from '@/hooks/useDebounce';
import { ONE_SECOND } from '@/lib/time';
import { isNameTaken } from '@/store/account/register';
import { useDispatch } from '@/store/hooks';
import { nonLowerAlphanumericRegex } from '@/types/patterns';

const MIN_TEXT_LENGTH = 4;
const MAX_TEXT_LENGTH = 12;

const RETRY_AFTER_MS = 5 * ONE_SECOND;

interface Lookup {
  name: string;
  /** Undefined until a node has responded. */
  isAvailable?: boolean;
  /** Whether the last request has failed. It is then repeated. */
  hasFailed?: boolean;
}

/** Checks only the characters of the name, not its length. */
const isUsernameValid = (text: string): boolean => !nonLowerAlphanumericRegex.test(text);

/**
 * Checks the name of a new account. `rules` tells which rules the name meets. Its keys are also the
 * keys of the rules' labels (`validators` in the translations).
 */
export function useUsername(name: string) {
  const dispatch = useDispatch();
  // The result contains the name that was looked up, so that it is never used for another name.
  const [lookup, setLookup] = useState<Lookup>();
  const formRules = {
    minTextLength: name.length >= MIN_TEXT_LENGTH,
    maxTextLength: name.length <= MAX_TEXT_LENGTH,
    lowerCase: isUsernameValid(name),
  };
  const isWellFormed = Object.values(formRules).every(Boolean);

  useEffect(() => {
    if (!isWellFormed) return;
    let isCurrent = true;
    const lookUp = () =>
      dispatch(isNameTaken(name)).then(
        (isTaken) => isCurrent && setLookup({ name, isAvailable: !isTaken }),
        () => {
          if (!isCurrent) return;
          setLookup({ name, hasFailed: true });
          timer = setTimeout(lookUp, RETRY_AFTER_MS);
        },
      );
    let timer = setTimeout(() => {
      setLookup({ name });
      void lookUp();
    }, SEARCH_QUERY_DEBOUNCE);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
      setLookup(undefined);
    };
  }, [name, isWellFormed, dispatch]);

  const current = lookup?.name === name ? lookup : undefined;
  return {
    rules: { ...formRules, usernameAvailable: current?.isAvailable === true },
    isTaken: current?.isAvailable === false,
    isLookingUp: current !== undefined && current.isAvailable === undefined,
    hasFailed: current?.hasFailed === true,
  };
}

import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useRef, useState } from 'react';
import { useAppStateChange } from '@/hooks/useAppStateChange';
import { useEvent } from '@/hooks/useEvent';
import { errorMessageKey, getErrorMessage } from '@/lib/errors';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { toast } from '@/services/feedback/toast';
import { startAttempts, tryPin } from '@/store/entryAttempts/operations';
import { useDispatch } from '@/store/hooks';
import { translate } from '@/translations/translate';

/** What the user has to enter: the existing PIN, a new one, or the new one again. */
type Question = 'enterPin' | 'setPin' | 'confirmPin';

/** Why the last PIN was refused. */
type Refusal = 'wrong' | 'different';

/**
 * Holds the digits typed on the PIN screen, and checks or sets the PIN. `onAccepted` receives a PIN that
 * decrypts the stored keys, or one that the user has just chosen.
 */
export function usePinEntry(onAccepted: (pin: string) => unknown) {
  const dispatch = useDispatch();
  const [pinCode, setPinCode] = useState('');
  const [firstEntry, setFirstEntry] = useState('');
  const [refusal, setRefusal] = useState<Refusal>();
  const [isProcessing, setProcessing] = useState(false);
  const [isPinSet, setPinSet] = useState(keychainAccessService.isPinCodeSet);
  const isBusy = useRef(false);
  /** Counts how often the user has left the screen. */
  const visit = useRef(0);
  const keysRead = useRef<Promise<void>>(undefined);

  // If the stored keys could not be read when the app started, this tries again. Until it succeeds, nobody may choose a
  // new PIN.
  const readKeys = useCallback(() => {
    const reading = keychainAccessService.initialize().catch(() => {});
    keysRead.current = reading.then(() => setPinSet(keychainAccessService.isPinCodeSet));
  }, []);
  useEffect(readKeys, [readKeys]);
  // A phone without a screen lock reads no keys, and the user may have set one meanwhile.
  useAppStateChange(readKeys);

  const startOver = useCallback(() => {
    isBusy.current = false;
    setPinCode('');
    setFirstEntry('');
    setRefusal(undefined);
    setProcessing(false);
  }, []);

  useFocusEffect(
    useCallback(() => {
      // A user who comes back to the screen finds it empty.
      if (visit.current > 0) startOver();
      return () => {
        visit.current += 1;
      };
    }, [startOver]),
  );

  const acceptPin = async (pin: string, isSameVisit: () => boolean) => {
    try {
      await onAccepted(pin);
    } catch (error) {
      if (!isSameVisit()) return;
      toast.error(translate(errorMessageKey(getErrorMessage(error))));
      startOver();
    }
  };

  const chooseNewPin = async (pin: string, isSameVisit: () => boolean) => {
    if (pin === firstEntry) {
      const isSaved = await dispatch(startAttempts());
      if (!isSameVisit()) return;
      return isSaved ? acceptPin(pin, isSameVisit) : startOver();
    }
    const isFirstEntry = firstEntry === '';
    startOver();
    if (isFirstEntry) setFirstEntry(pin);
    else setRefusal('different');
  };

  /** Handles one PIN at a time, whether it is typed or comes from the biometric prompt. */
  const submitPin = useEvent(async (pin: string): Promise<void> => {
    if (isBusy.current) return;
    isBusy.current = true;
    setPinCode(pin);
    setRefusal(undefined);
    setProcessing(true);
    const visitAtStart = visit.current;
    const isSameVisit = () => visit.current === visitAtStart;

    await keysRead.current;
    if (!keychainAccessService.isPinCodeSet) return chooseNewPin(pin, isSameVisit);
    const outcome = await dispatch(tryPin(pin));
    if (!isSameVisit()) return;
    if (outcome === 'right') return acceptPin(pin, isSameVisit);
    startOver();
    // If the PIN could not be tested, `tryPin` has already told the user why.
    if (outcome === 'wrong') setRefusal('wrong');
  });

  const changePin = (pin: string) => {
    if (isBusy.current) return;
    setPinCode(pin);
    setRefusal(undefined);
  };

  const newPinQuestion = firstEntry ? 'confirmPin' : 'setPin';
  const question: Question = isPinSet ? 'enterPin' : newPinQuestion;
  return { pinCode, changePin, submitPin, isProcessing, isPinSet, question, refusal };
}

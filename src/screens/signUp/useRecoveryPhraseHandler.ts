import { StackActions, useNavigationState } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { useIsMounted } from '@/hooks/useIsMounted';
import { getErrorMessage } from '@/lib/errors';
import { waitForSpinner } from '@/lib/wait';
import { target } from '@/platform/target';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { Mnemonic, NUM_WORDS_IN_PHRASE } from '@/services/keys/mnemonic';
import type { PinCodeNavigation } from '@/types/pinCode';
import type { NewAccountScreenProps } from '@/types/routes';
import { EScreens } from '@/types/screens';

/**
 * Creates a new phrase for each visit of the screen. The next step opens only after the key store
 * has saved the phrase, so that no account is ever created for a key that the device does not have.
 */
export function useRecoveryPhraseHandler({
  navigation,
  route,
}: NewAccountScreenProps<'RecoveryPhrase'>) {
  const [mnemonic] = useState(() => new Mnemonic({ numWords: NUM_WORDS_IN_PHRASE }));
  const [isLoading, setLoading] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const isMounted = useIsMounted();
  const { phrase } = mnemonic;

  // When the user has gone back, the browser's Forward button opens this screen with a new phrase,
  // and then the later steps, which still have the old phrase. Those steps are closed.
  const isSaved = useRef(false);
  const hasLaterSteps = useNavigationState(({ routes }) => routes.at(-1)?.key !== route.key);
  useEffect(() => {
    if (hasLaterSteps && !isSaved.current) navigation.popTo(EScreens.RecoveryPhrase, route.params);
  }, [hasLaterSteps, navigation, route.params]);

  const saveAndContinue = async (pinScreen?: PinCodeNavigation, pin?: string) => {
    const publicKey = await savePhrase(mnemonic, pin);
    if (!isMounted()) return;
    pinScreen?.dispatch(StackActions.popTo(EScreens.NewAccount));
    setFailed(!publicKey);
    if (!publicKey) return;
    isSaved.current = true;
    navigation.navigate(EScreens.VerifyPhrase, { ...route.params, publicKey, phrase, pin });
  };

  const processNavigation = async () => {
    if (target === 'android') {
      // `Main` begins with the PIN screen.
      return navigation.navigate(EScreens.Main, { onEnterSuccess: saveAndContinue });
    }
    setLoading(true);
    await waitForSpinner();
    await saveAndContinue();
    setLoading(false);
  };
  return { phrase, processNavigation, isLoading, hasFailed };
}

/**
 * Saves the phrase and returns the public key under which it is stored, or undefined if that has
 * failed.
 */
async function savePhrase(mnemonic: Mnemonic, pin?: string): Promise<string | undefined> {
  try {
    const { publicKey } = mnemonic.keyPairAtIndex(0);
    await keychainAccessService.setItem(publicKey, mnemonic.phrase, { pin });
    if (await keychainAccessService.hasItem(publicKey)) return publicKey;
    throw new Error('Failed to save the private key for the current public key');
  } catch (error) {
    debug.error('Error while setting keys:', getErrorMessage(error));
    return undefined;
  }
}

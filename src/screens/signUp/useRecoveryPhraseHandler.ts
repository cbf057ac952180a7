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

const NOT_SAVED = 'An error occurred while saving the keys. Please try again later.';

/**
 * A new phrase for as long as the screen lives. No step follows until the key store holds it, so
 * that no account is ever made for a key that the device does not have.
 */
export function useRecoveryPhraseHandler({
  navigation,
  route,
}: NewAccountScreenProps<'RecoveryPhrase'>) {
  const [mnemonic] = useState(() => new Mnemonic({ numWords: NUM_WORDS_IN_PHRASE }));
  const [isLoading, setLoading] = useState(false);
  const [error, setError] = useState<string>();
  const isMounted = useIsMounted();
  const { phrase } = mnemonic;

  // The browser's Forward opens this screen with a new phrase, and then the steps of the earlier one.
  const isSaved = useRef(false);
  const hasLaterSteps = useNavigationState(({ routes }) => routes.at(-1)?.key !== route.key);
  useEffect(() => {
    if (hasLaterSteps && !isSaved.current) navigation.popTo(EScreens.RecoveryPhrase, route.params);
  }, [hasLaterSteps, navigation, route.params]);

  const save = async (pinScreen?: PinCodeNavigation, pin?: string) => {
    const publicKey = await store(mnemonic, pin);
    if (!isMounted()) return;
    pinScreen?.dispatch(StackActions.popTo(EScreens.NewAccount));
    setError(publicKey ? undefined : NOT_SAVED);
    if (!publicKey) return;
    isSaved.current = true;
    navigation.navigate(EScreens.VerifyPhrase, { ...route.params, publicKey, phrase, pin });
  };

  const processNavigation = async () => {
    if (target === 'android') return navigation.navigate(EScreens.Main, { onEnterSuccess: save });
    setLoading(true);
    await waitForSpinner();
    await save();
    setLoading(false);
  };
  return { phrase, processNavigation, isLoading, error };
}

/** Gives the public key under which the phrase now lies; nothing if it could not be stored. */
async function store(mnemonic: Mnemonic, pin?: string): Promise<string | undefined> {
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

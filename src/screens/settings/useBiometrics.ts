import { useFocusEffect, useNavigation } from '@react-navigation/native';
import { useCallback, useRef, useState } from 'react';
import { useEvent } from '@/hooks/useEvent';
import { errorMessageKey, getErrorMessage } from '@/lib/errors';
import { target } from '@/platform/target';
import { keychainAccessService } from '@/repositories/keychain/keychainAccessService';
import { toast } from '@/services/feedback/toast';
import {
  getEncryptedPinCodeData,
  removeEncryptedPinCodeData,
  saveEncryptedPinCodeData,
} from '@/services/keys/encryptedPin';
import { leaveScreen } from '@/services/navigation';
import { translate } from '@/translations/translate';
import type { PinCodeNavigation, PinCodeRouteParams } from '@/types/pinCode';
import { EScreens } from '@/types/screens';

async function canUnlockWithBiometrics(): Promise<boolean> {
  const record = await getEncryptedPinCodeData();
  return record !== undefined && (await keychainAccessService.canUseBiometrics());
}

async function saveEncryptedPin(pin: string): Promise<void> {
  const record = await keychainAccessService.encrypt(pin);
  // Only iOS, which has no PIN, returns `true`.
  if (record !== true) await saveEncryptedPinCodeData(record);
}

const reportFailure = (error: unknown) =>
  toast.error(translate(errorMessageKey(getErrorMessage(error))));

/**
 * Lets the user unlock with a fingerprint or a face instead of the PIN. This exists on Android
 * only, because the iPhone app has no PIN.
 */
export function useBiometrics() {
  const navigation = useNavigation<PinCodeNavigation>();
  const [isOn, setOn] = useState(false);
  const isChanging = useRef(false);

  // The switch may be wrong when the user comes back: they may not have entered the PIN, or a PIN
  // screen may have switched biometrics off because the phone's fingerprints have changed.
  const recheck = useEvent(async () => {
    if (target !== 'android') return;
    const canUnlock = await canUnlockWithBiometrics().catch(() => undefined);
    if (canUnlock !== undefined && !isChanging.current) setOn(canUnlock);
  });
  useFocusEffect(useCallback(() => void recheck(), [recheck]));

  const switchOff = async () => {
    setOn(false);
    await removeEncryptedPinCodeData();
  };

  /** Asks for the PIN, and then for the fingerprint or face that will replace it. */
  const switchOn = async () => {
    setOn(true);
    if (!(await keychainAccessService.canUseBiometrics())) {
      toast.error(translate('descriptions.enableBiometrics'));
      setOn(false);
      return;
    }
    navigation.navigate(EScreens.PinCode, {
      isBiometricsEnabled: false,
      async onEnterSuccess(pinScreen, pin) {
        await saveEncryptedPin(pin).catch((error) => {
          reportFailure(error);
          setOn(false);
        });
        leaveScreen(pinScreen);
      },
    } satisfies PinCodeRouteParams);
  };

  /** Further presses are ignored until the first one has been handled. */
  const toggle = useEvent(async (shouldBeOn: boolean) => {
    if (isChanging.current) return;
    isChanging.current = true;
    try {
      await (shouldBeOn ? switchOn() : switchOff());
    } catch (error) {
      reportFailure(error);
      setOn(false);
    } finally {
      isChanging.current = false;
    }
  });
  return { isOn, toggle };
}

import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { leaveScreen } from '@/services/navigation';
import type { PinCodeNavigation, PinCodeRouteParams } from '@/types/pinCode';
import { EScreens } from '@/types/screens';

let cancelPreviousRequest: (() => void) | undefined;

/**
 * Opens the PIN screen, and returns the PIN once the screen has closed.
 *
 * @throws UserCancelledError with the given text if the screen closes without a PIN, or if another call
 * opens it again: there is only one PIN screen, so the first call would otherwise never end
 */
export function askForPin(
  navigation: Pick<PinCodeNavigation, 'navigate'>,
  cancelledText: string,
): Promise<string> {
  return new Promise((resolve, reject) => {
    cancelPreviousRequest?.();
    const cancel = () => reject(new UserCancelledError(cancelledText));
    cancelPreviousRequest = cancel;
    navigation.navigate(EScreens.PinCode, {
      onEnterSuccess(screen, pin) {
        leaveScreen(screen);
        resolve(pin);
      },
      onBackPress(screen) {
        leaveScreen(screen);
        cancel();
      },
      onClosed: cancel,
    } satisfies PinCodeRouteParams);
  });
}

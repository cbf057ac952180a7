import { UserCancelledError } from '@/platform/vault/userCancelledError';
import { leaveScreen } from '@/services/navigation';
import type { PinCodeNavigation, PinCodeRouteParams } from '@/types/pinCode';
import { EScreens } from '@/types/screens';

let cancelQuestion: (() => void) | undefined;

/**
 * The PIN that the user types on the PIN screen, which is closed again.
 *
 * @throws UserCancelledError with the given text when that screen closes in any other way, or when another
 * question takes it: there is one for all of them, and nobody would hear of the first one again
 */
export function askForPin(
  navigation: Pick<PinCodeNavigation, 'navigate'>,
  cancelledText: string,
): Promise<string> {
  return new Promise((resolve, reject) => {
    cancelQuestion?.();
    const cancel = () => reject(new UserCancelledError(cancelledText));
    cancelQuestion = cancel;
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

import { Alert, type AlertButton } from 'react-native';
import { observable } from '@/lib/observable';
import { inBrowser } from '@/platform/target';
import type { EConfirmButtonStyle } from '@/types/feedback';

export interface ConfirmAlertButton {
  /** Translated. */
  text: string;
  /** On phones the system's other styles work too. */
  style?: EConfirmButtonStyle | AlertButton['style'];
  /** Runs when the dialog has gone. */
  onPress?: () => void;
}

export interface Confirm {
  title: string;
  description: string;
  buttons: ConfirmAlertButton[];
  closeOnOverlayClick: boolean;
  onDismiss?: () => void;
  isOpen: boolean;
}

// Browsers have no system dialog that fits. The first one waits for its answer, the others for it.
const waiting = observable<readonly Confirm[]>([]);
let chosen: ConfirmAlertButton | undefined;
let isAlertOpen = false;

/**
 * Asks the user in a dialog above everything. Without `closeOnOverlayClick` only its buttons close
 * it; with it, `onDismiss` runs when none was pressed. An empty description shows none.
 */
export function confirmAlert(
  title: string,
  description: string,
  buttons: ConfirmAlertButton[],
  closeOnOverlayClick = false,
  onDismiss?: () => void,
): void {
  if (inBrowser) {
    waiting.set([
      ...waiting.get(),
      { title, description, buttons, closeOnOverlayClick, onDismiss, isOpen: true },
    ]);
  } else {
    setAlertOpen(true);
    Alert.alert(
      title,
      description,
      buttons.map((button) => ({ ...button, onPress: afterAlert(button.onPress) })),
      { cancelable: closeOnOverlayClick, onDismiss: afterAlert(onDismiss) },
    );
  }
}

function setAlertOpen(isOpen: boolean): void {
  isAlertOpen = isOpen;
  waiting.set(waiting.get());
}

const afterAlert = (then?: () => void) => (): void => {
  setAlertOpen(false);
  then?.();
};

/** What src/components/UI/Notifications draws and reports. */
export const currentConfirm = {
  get: () => waiting.get()[0],
  /** Also a phone's own dialog, which on Android the next one would replace. */
  isAnyOpen: () => isAlertOpen || waiting.get().length > 0,
  subscribe: waiting.subscribe,
  /** Without a button the dialog is dismissed. */
  close(button?: ConfirmAlertButton): void {
    const [first, ...others] = waiting.get();
    if (!first?.isOpen) return;
    chosen = button;
    waiting.set([{ ...first, isOpen: false }, ...others]);
  },
  closed(): void {
    const [first, ...others] = waiting.get();
    if (!first || first.isOpen) return;
    const button = chosen;
    chosen = undefined;
    waiting.set(others);
    (button ? button.onPress : first.onDismiss)?.();
  },
};

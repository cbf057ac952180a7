import { Alert, type AlertButton } from 'react-native';
import { observable } from '@/lib/observable';
import { runInForeground } from '@/platform/device/appState';
import { inBrowser } from '@/platform/target';
import type { EConfirmButtonStyle } from '@/types/feedback';

export interface ConfirmAlertButton {
  /** The translated label. */
  text: string;
  /** Phones also support the system's other styles. */
  style?: EConfirmButtonStyle | AlertButton['style'];
  /** Runs when the dialog has closed. */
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

/**
 * The dialogs of the browser build, since a browser's own dialogs cannot have such buttons. The first
 * one is open.
 */
const queue = observable<readonly Confirm[]>([]);
let pressedButton: ConfirmAlertButton | undefined;
/** The number of a phone's system dialogs that are open. When Android opens one, it closes the one before. */
let openAlerts = 0;

/**
 * Asks the user in a dialog above everything else. Only its buttons close it, unless
 * `closeOnOverlayClick` is set: then `onDismiss` runs if it was closed without a button. The
 * description may be empty.
 */
export function confirmAlert(
  title: string,
  description: string,
  buttons: ConfirmAlertButton[],
  closeOnOverlayClick = false,
  onDismiss?: () => void,
): void {
  if (inBrowser) {
    queue.set([
      ...queue.get(),
      { title, description, buttons, closeOnOverlayClick, onDismiss, isOpen: true },
    ]);
  } else {
    countAlerts(1);
    // Android never shows a dialog that was opened in the background, and calls none of its functions.
    runInForeground(() =>
      Alert.alert(
        title,
        description,
        buttons.map((button) => ({ ...button, onPress: afterAlert(button.onPress) })),
        { cancelable: closeOnOverlayClick, onDismiss: afterAlert(onDismiss) },
      ),
    );
  }
}

function countAlerts(change: 1 | -1): void {
  openAlerts += change;
  // Calls the subscribers, because the result of `isAnyOpen` has changed.
  queue.set(queue.get());
}

const afterAlert = (callback?: () => void) => (): void => {
  countAlerts(-1);
  callback?.();
};

/** The dialog that `src/components/UI/Notifications` renders, and the events that it reports. */
export const currentConfirm = {
  get: () => queue.get()[0],
  /** Includes a phone's system dialog: on Android the next dialog would replace it. */
  isAnyOpen: () => openAlerts > 0 || queue.get().length > 0,
  subscribe: queue.subscribe,
  /** Begins to close the dialog. Without a button it is dismissed. */
  close(button?: ConfirmAlertButton): void {
    const [first, ...others] = queue.get();
    if (!first?.isOpen) return;
    pressedButton = button;
    queue.set([{ ...first, isOpen: false }, ...others]);
  },
  /** Has to be called when the dialog has disappeared. Only then does the button's callback run. */
  closed(): void {
    const [first, ...others] = queue.get();
    if (!first || first.isOpen) return;
    const button = pressedButton;
    pressedButton = undefined;
    queue.set(others);
    (button ? button.onPress : first.onDismiss)?.();
  },
};

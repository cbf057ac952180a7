import type { StyleProp, TextStyle } from 'react-native';
import { observable } from '@/lib/observable';
import { runAfterTimeInFront } from '@/platform/device/appState';
import { Colors } from '@/theme/theme';
import { EToastAnimationType, EToastPlacement, type EToastType } from '@/types/feedback';

export interface ToastOptions {
  placement?: EToastPlacement;
  /** How long the toast is shown, in milliseconds. */
  duration?: number;
  animationType?: EToastAnimationType;
  type?: EToastType;
  style?: StyleProp<TextStyle>;
}

export interface Toast extends ToastOptions {
  id: string;
  message: string;
}

/** The default options. */
export const toastOptions = {
  placement: EToastPlacement.bottom,
  duration: 4000,
  animationType: EToastAnimationType.slideIn,
} satisfies ToastOptions;

/** A toast has the style `common` and that of its kind. */
export const styles = {
  common: { textAlign: 'center' },
  error: { backgroundColor: Colors.negative },
  warning: { backgroundColor: Colors.koromiko, color: Colors.eerieBlack },
  success: { backgroundColor: Colors.positive },
} satisfies Record<string, TextStyle>;

/** A service can refuse a payment with a text of any length, and rendering a long one would freeze the app. */
const MAX_MESSAGE_LENGTH = 500;

const shown = observable<readonly Toast[]>([]);
/** The toasts that are held back. Undefined while toasts are shown at once. */
let held: readonly Toast[] | undefined;
let lastId = 0;
/** Cancels the time of each toast. */
const timers = new Map<string, () => void>();

/**
 * The time of a toast runs only while the user sees the app. Otherwise somebody who has put the phone away would miss
 * that a payment has succeeded, and pay again.
 */
function display(newToast: Toast): void {
  const { id, duration = toastOptions.duration } = newToast;
  timers.set(
    id,
    runAfterTimeInFront(duration, () => toast.hide(id)),
  );
  shown.set([...shown.get(), newToast]);
}

/**
 * Holds all toasts back while a sheet is open that nothing may cover. They appear when the returned
 * function is called.
 */
export function holdToasts(): () => void {
  held = shown.get();
  for (const { id } of held) timers.get(id)?.();
  shown.set([]);
  return () => {
    const released = held ?? [];
    held = undefined;
    released.forEach(display);
  };
}

/** Resolves when the newest toast has disappeared. Warnings that stay as long as their screen do not count. */
export function whenToastIsGone(): Promise<void> {
  const isShort = ({ duration }: Toast) => duration === toastOptions.duration;
  const newest = shown.get().filter(isShort).at(-1);
  return new Promise((resolve) => {
    const check = () => {
      if (newest && shown.get().includes(newest)) return;
      unsubscribe();
      resolve();
    };
    const unsubscribe = shown.subscribe(check);
    check();
  });
}

/** Short messages over the page, which `src/components/UI/Notifications` renders. */
export const toast = {
  /** Returns the id, by which `hide` can remove the toast early. */
  show(text: string, options: ToastOptions = {}): string {
    const message = text.slice(0, MAX_MESSAGE_LENGTH);
    lastId += 1;
    const id = String(lastId);
    const newToast = { ...options, id, message };
    // Without this a site could fill the screen with the same message.
    for (const other of held ?? shown.get()) if (other.message === message) toast.hide(other.id);
    if (held) held = [...held, newToast];
    else display(newToast);
    return id;
  },
  hide(id: string): void {
    timers.get(id)?.();
    timers.delete(id);
    held = held?.filter((other) => other.id !== id);
    const others = shown.get().filter((other) => other.id !== id);
    if (others.length < shown.get().length) shown.set(others);
  },
  hideAll(): void {
    for (const { id } of held ?? shown.get()) toast.hide(id);
  },
  success: (message: string, options?: ToastOptions): string =>
    toast.show(message, { ...toastOptions, ...options, style: [styles.common, styles.success] }),
  error: (message: string, options?: ToastOptions): string =>
    toast.show(message, { ...toastOptions, ...options, style: [styles.common, styles.error] }),
};

/** Returns the same object at every call, so that effects may depend on it. */
export const useToast = () => toast;

export const shownToasts = { get: shown.get, subscribe: shown.subscribe };

/** How far toasts are moved up, in points, or `top` for the top of the screen. */
type ToastOffset = 'top' | number;
const currentOffset = observable<{ offset: ToastOffset } | undefined>(undefined);

/** Moves toasts out of the way of a keypad, until the returned function is called. */
export function moveBottomToasts(offset: ToastOffset): () => void {
  const own = { offset };
  currentOffset.set(own);
  return () => {
    if (currentOffset.get() === own) currentOffset.set(undefined);
  };
}

export const toastOffset = {
  get: (): ToastOffset => currentOffset.get()?.offset ?? 0,
  subscribe: currentOffset.subscribe,
};

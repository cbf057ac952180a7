import type { StyleProp, TextStyle } from 'react-native';
import { observable } from '@/lib/observable';
import { Colors } from '@/theme/theme';
import { EToastAnimationType, EToastPlacement, type EToastType } from '@/types/feedback';

export interface ToastOptions {
  placement?: EToastPlacement;
  /** Milliseconds. */
  duration?: number;
  animationType?: EToastAnimationType;
  type?: EToastType;
  style?: StyleProp<TextStyle>;
}

export interface Toast extends ToastOptions {
  id: string;
  message: string;
}

export const toastOptions = {
  placement: EToastPlacement.bottom,
  duration: 4000,
  animationType: EToastAnimationType.slideIn,
} satisfies ToastOptions;

/** The look of a toast is [common, kind]. */
export const styles = {
  common: { textAlign: 'center' },
  error: { backgroundColor: Colors.negative },
  warning: { backgroundColor: Colors.koromiko, color: Colors.eerieBlack },
  success: { backgroundColor: Colors.positive },
} satisfies Record<string, TextStyle>;

const shown = observable<readonly Toast[]>([]);
/** Those that are held back; absent when none are. */
let waiting: readonly Toast[] | undefined;
let lastId = 0;
const timers = new Map<string, ReturnType<typeof setTimeout>>();

function display(one: Toast): void {
  const { id, duration = toastOptions.duration } = one;
  timers.set(
    id,
    setTimeout(() => toast.hide(id), duration),
  );
  shown.set([...shown.get(), one]);
}

/** For a sheet on which nothing may be covered. They appear after the result is called. */
export function holdToasts(): () => void {
  waiting = shown.get();
  for (const { id } of waiting) clearTimeout(timers.get(id));
  shown.set([]);
  return () => {
    const held = waiting ?? [];
    waiting = undefined;
    held.forEach(display);
  };
}

/** Short messages over the page. Works from anywhere; src/components/UI/Notifications draws them. */
export const toast = {
  /** Gives the id by which the toast can be hidden before its time. */
  show(message: string, options: ToastOptions = {}): string {
    lastId += 1;
    const id = String(lastId);
    const one = { ...options, id, message };
    // A site can cause any number of the same.
    for (const other of waiting ?? shown.get()) if (other.message === message) toast.hide(other.id);
    if (waiting) waiting = [...waiting, one];
    else display(one);
    return id;
  },
  hide(id: string): void {
    clearTimeout(timers.get(id));
    timers.delete(id);
    waiting = waiting?.filter((one) => one.id !== id);
    const others = shown.get().filter((one) => one.id !== id);
    if (others.length < shown.get().length) shown.set(others);
  },
  hideAll(): void {
    for (const { id } of waiting ?? shown.get()) toast.hide(id);
  },
  success: (message: string, options?: ToastOptions): string =>
    toast.show(message, { ...toastOptions, ...options, style: [styles.common, styles.success] }),
  error: (message: string, options?: ToastOptions): string =>
    toast.show(message, { ...toastOptions, ...options, style: [styles.common, styles.error] }),
};

/** The same record at every call, so that effects may depend on it. */
export const useToast = () => toast;

export const shownToasts = { get: shown.get, subscribe: shown.subscribe };

/** To the top of the screen, or up by so many points. */
type Move = 'top' | number;
const moved = observable<{ by: Move } | undefined>(undefined);

/** For a keypad, which stands where toasts do. Holds until the result is called. */
export function moveBottomToasts(by: Move): () => void {
  const own = { by };
  moved.set(own);
  return () => {
    if (moved.get() === own) moved.set(undefined);
  };
}

export const toastsMove = { get: (): Move => moved.get()?.by ?? 0, subscribe: moved.subscribe };

import {
  type ReactNode,
  type RefObject,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import {
  KeyboardAvoidingView,
  type LayoutChangeEvent,
  Pressable,
  StyleSheet,
  type View,
} from 'react-native';
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useEvent } from '@/hooks/useEvent';
import { rememberFocus } from '@/platform/input/focus';
import { inBrowser } from '@/platform/target';
import { Colors, MetricsSizes } from '@/theme/theme';
import { Portal } from './OverlayHost';
import { useDismissKey } from './useDismissKey';

export interface ModalProps {
  /** What stands inside exists only from the opening to the end of the closing. */
  isOpen: boolean;
  /** The user wants to close it: the owner sets `isOpen` to false. */
  onClose: () => void;
  /** It has gone. What must not happen beneath it belongs here. */
  onClosed?: () => void;
  /** Its name for screen readers. */
  label: string;
  /** Whether a press beside it, a drag, Escape and Android's back button close it. */
  isDismissable?: boolean;
  /** Android's back button works on the screen beneath instead. */
  letsBackThrough?: boolean;
  testID?: string;
}

/** What a panel needs to be one. */
export interface Panel {
  /** From 0, away, to 1, in its place. */
  shown: SharedValue<number>;
  /** The panel's height, once it is laid out. */
  height: SharedValue<number>;
  /** Tells the end of a drag, and whether it was one that closes. */
  release: (closes: boolean) => void;
  canDrag: boolean;
  attributes: {
    ref: RefObject<View | null>;
    onLayout: (event: LayoutChangeEvent) => void;
    role: 'dialog';
    'aria-modal': true;
    'aria-label': string;
    accessibilityViewIsModal: true;
    tabIndex: 0;
    testID: string | undefined;
  };
}

interface Props extends ModalProps {
  position: 'bottom' | 'center';
  children: (panel: Panel) => ReactNode;
}

const opening = { duration: 320, easing: Easing.bezier(0.2, 0.8, 0.2, 1) };
const closing = { duration: 200, easing: Easing.in(Easing.quad) };

/** A panel over the dimmed page, which is shut off for as long as it is open. */
export function ModalLayer(props: Props) {
  const { isOpen, onClosed } = props;
  const [isPresent, setPresent] = useState(isOpen);
  if (isOpen && !isPresent) setPresent(true);
  const closed = useEvent(() => {
    if (isOpen || !isPresent) return;
    setPresent(false);
    onClosed?.();
  });
  if (!isPresent) return null;
  return (
    <Portal isModal>
      <Present {...props} onClosed={closed} />
    </Portal>
  );
}

function Present(props: Props & { onClosed: () => void }) {
  const { isOpen, onClose, onClosed, label, isDismissable = true, letsBackThrough = false } = props;
  const view = useRef<View>(null);
  const shown = useSharedValue(0);
  const height = useSharedValue(0);
  const [isLaidOut, setLaidOut] = useState(false);

  const settle = useEvent(() => {
    if (isOpen) {
      if (isLaidOut) shown.set(withTiming(1, opening));
      return;
    }
    shown.set(
      withTiming(0, closing, (isOver) => {
        if (isOver) scheduleOnRN(onClosed);
      }),
    );
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both decide where the panel belongs
  useEffect(settle, [isOpen, isLaidOut]);

  const dismiss = useEvent(() => {
    if (isOpen && isDismissable) onClose();
  });
  const release = useEvent((closes: boolean) => {
    if (closes) dismiss();
    // The owner may have kept it open.
    requestAnimationFrame(settle);
  });
  useDismissKey(isOpen, () => {
    dismiss();
    return !letsBackThrough;
  });
  const [moveFocus] = useState(rememberFocus);
  useLayoutEffect(() => moveFocus(view.current), [moveFocus]);

  const dimmed = useAnimatedStyle(() => ({ opacity: shown.get() }));
  return (
    <KeyboardAvoidingView
      behavior="padding"
      enabled={!inBrowser}
      style={[StyleSheet.absoluteFill, styles[props.position]]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, dimmed]}>
        <Pressable
          style={styles.beside}
          onPress={dismiss}
          aria-hidden
          tabIndex={-1}
          testID="Overlay-Backdrop"
        />
      </Animated.View>
      {props.children({
        shown,
        height,
        release,
        canDrag: isOpen && isDismissable,
        attributes: {
          ref: view,
          onLayout: ({ nativeEvent }) => {
            if (nativeEvent.layout.height === 0) return;
            height.set(nativeEvent.layout.height);
            setLaidOut(true);
          },
          role: 'dialog',
          'aria-modal': true,
          'aria-label': label,
          accessibilityViewIsModal: true,
          tabIndex: -1 as 0,
          testID: props.testID,
        },
      })}
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  bottom: { justifyContent: 'flex-end' },
  center: {
    justifyContent: 'center',
    alignItems: 'center',
    paddingHorizontal: MetricsSizes.medium,
  },
  backdrop: { backgroundColor: Colors.blackWithOpacity50 },
  beside: { flex: 1, cursor: 'auto' },
});

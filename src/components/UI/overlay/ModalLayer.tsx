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
import { DoubleTapGuard } from './DoubleTapGuard';
import { Portal } from './OverlayHost';
import { useDismissKey } from './useDismissKey';

export interface ModalProps {
  /** The content is mounted from the opening until the closing animation has ended. */
  isOpen: boolean;
  /** Called when the user wants to close the layer. The parent must then set `isOpen` to false. */
  onClose: () => void;
  /** Called when the closing animation has ended, for actions that must not happen beneath the layer. */
  onClosed?: () => void;
  /** The name for screen readers. */
  label: string;
  /** With false a press beside the panel, a drag, Escape and Android's back button do not close it. */
  isDismissable?: boolean;
  /** Lets Android's back button and Escape act on the screen beneath as well. */
  letsBackThrough?: boolean;
  testID?: string;
}

/** What `ModalLayer` passes to the panel that it contains. */
export interface Panel {
  /** The progress of the opening: 0 is hidden, and 1 is in place. */
  openProgress: SharedValue<number>;
  /** The panel's height, which is 0 until the first layout. */
  height: SharedValue<number>;
  /** Must be called at the end of a drag, with true if the drag was long enough to close the panel. */
  endDrag: (closes: boolean) => void;
  canDrag: boolean;
  attributes: {
    ref: RefObject<View | null>;
    onLayout: (event: LayoutChangeEvent) => void;
    role: 'dialog';
    'aria-modal': true;
    'aria-label': string;
    accessibilityViewIsModal: true;
    tabIndex: -1;
    testID: string | undefined;
  };
}

interface Props extends ModalProps {
  position: 'bottom' | 'center';
  children: (panel: Panel) => ReactNode;
}

const opening = { duration: 320, easing: Easing.bezier(0.2, 0.8, 0.2, 1) };
const closing = { duration: 200, easing: Easing.in(Easing.quad) };

/** A panel over the dimmed page, which cannot be used as long as the panel is open. */
export function ModalLayer(props: Props) {
  const { isOpen, onClosed } = props;
  const [isMounted, setMounted] = useState(isOpen);
  if (isOpen && !isMounted) setMounted(true);
  const unmount = useEvent(() => {
    if (isOpen || !isMounted) return;
    setMounted(false);
    onClosed?.();
  });
  if (!isMounted) return null;
  return (
    <Portal isModal>
      <MountedLayer {...props} onClosed={unmount} />
    </Portal>
  );
}

function MountedLayer(props: Props & { onClosed: () => void }) {
  const { isOpen, onClose, onClosed, label, isDismissable = true, letsBackThrough = false } = props;
  const view = useRef<View>(null);
  const openProgress = useSharedValue(0);
  const height = useSharedValue(0);
  const [isLaidOut, setLaidOut] = useState(false);

  const animate = useEvent(() => {
    if (isOpen) {
      if (isLaidOut) openProgress.set(withTiming(1, opening));
      return;
    }
    openProgress.set(
      withTiming(0, closing, (hasEnded) => {
        if (hasEnded) scheduleOnRN(onClosed);
      }),
    );
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the animation depends on both
  useEffect(animate, [isOpen, isLaidOut]);

  const dismiss = useEvent(() => {
    if (isOpen && isDismissable) onClose();
  });
  const endDrag = useEvent((closes: boolean) => {
    if (closes) dismiss();
    // The parent may have kept the panel open, which must then move back into place.
    requestAnimationFrame(animate);
  });
  useDismissKey(isOpen, () => {
    dismiss();
    return !letsBackThrough;
  });
  // The focus moves into the panel. When the panel is unmounted, the focus returns to where it was.
  const [moveFocus] = useState(rememberFocus);
  useLayoutEffect(() => moveFocus(view.current), [moveFocus]);

  const fading = useAnimatedStyle(() => ({ opacity: openProgress.get() }));
  return (
    <KeyboardAvoidingView
      behavior="padding"
      enabled={!inBrowser}
      style={[StyleSheet.absoluteFill, styles[props.position]]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, styles.backdrop, fading]}>
        <Pressable
          style={styles.pressable}
          onPress={dismiss}
          aria-hidden
          tabIndex={-1}
          testID="Overlay-Backdrop"
        />
      </Animated.View>
      {props.children({
        openProgress,
        height,
        endDrag,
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
          tabIndex: -1,
          testID: props.testID,
        },
      })}
      <DoubleTapGuard />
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
  pressable: { flex: 1, cursor: 'auto' },
});

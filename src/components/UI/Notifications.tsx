import { useEffect, useSyncExternalStore } from 'react';
import { AccessibilityInfo, Pressable, StyleSheet, View } from 'react-native';
import Animated, {
  FadeInDown,
  FadeInUp,
  FadeOutDown,
  FadeOutUp,
  LinearTransition,
  ZoomIn,
  ZoomOut,
} from 'react-native-reanimated';
import { HEADER_MIN_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { inBrowser } from '@/platform/target';
import { currentConfirm } from '@/services/feedback/confirmAlert';
import { shownToasts, type Toast, toast, toastOffset } from '@/services/feedback/toast';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { EToastAnimationType, EToastPlacement } from '@/types/feedback';
import { ConfirmModal } from './ConfirmModal';
import { Card } from './overlay/Card';
import { Portal } from './overlay/OverlayHost';
import { Text } from './Text';

/**
 * Renders the toasts and confirm dialogs of `src/services/feedback`. The app contains this component once, in
 * the `OverlayHost` at the root.
 */
export function Notifications() {
  return (
    <>
      <ConfirmDialogs />
      <Portal isInFront>
        <Toasts placement={EToastPlacement.top} />
        <Toasts placement={EToastPlacement.bottom} />
      </Portal>
    </>
  );
}

function ConfirmDialogs() {
  const confirm = useSyncExternalStore(currentConfirm.subscribe, currentConfirm.get);
  if (!confirm) return null;
  return (
    <Card
      isOpen={confirm.isOpen}
      isDismissable={confirm.closeOnOverlayClick}
      onClose={currentConfirm.close}
      onClosed={currentConfirm.closed}
      label={confirm.title}
    >
      <ConfirmModal {...confirm} onPress={currentConfirm.close} />
    </Card>
  );
}

function Toasts({ placement }: { placement: EToastPlacement }) {
  const all = useSyncExternalStore(shownToasts.subscribe, shownToasts.get);
  const offset = useSyncExternalStore(toastOffset.subscribe, toastOffset.get);
  const placementOf = (item: Toast) =>
    offset === 'top' ? EToastPlacement.top : (item.placement ?? EToastPlacement.bottom);
  const toastsHere = all.filter((item) => placementOf(item) === placement);
  const marginBottom = placement === EToastPlacement.bottom && offset !== 'top' ? offset : 0;
  return (
    <View style={[styles.toasts, styles[placement], { marginBottom }]} aria-live="polite">
      {toastsHere.map((item) => (
        <ToastItem key={item.id} {...item} placement={placement} />
      ))}
    </View>
  );
}

const slides = {
  top: { entering: FadeInUp.duration(250), exiting: FadeOutUp.duration(200) },
  bottom: { entering: FadeInDown.duration(250), exiting: FadeOutDown.duration(200) },
};
const zooms = { entering: ZoomIn.duration(200), exiting: ZoomOut.duration(200) };

function ToastItem({ id, message, placement = 'bottom', animationType, style }: Toast) {
  const animations = animationType === EToastAnimationType.zoomIn ? zooms : slides[placement];
  useEffect(() => {
    // In the browser `aria-live` has the same effect.
    if (!inBrowser) AccessibilityInfo.announceForAccessibility(message);
  }, [message]);
  const { color, textAlign, ...boxStyle } = StyleSheet.flatten(style) ?? {};
  return (
    <Animated.View {...animations} layout={LinearTransition.duration(200)} style={styles.item}>
      <Pressable onPress={() => toast.hide(id)} style={[styles.toast, boxStyle]}>
        <Text style={[styles.text, { color: color ?? Colors.white, textAlign }]}>{message}</Text>
      </Pressable>
    </Animated.View>
  );
}

const aboveTabBar = layoutHelper.getSafeAreaBottomMargin() + 2 * MetricsSizes.extraHuge;

const styles = StyleSheet.create({
  toasts: {
    position: 'absolute',
    left: MetricsSizes.regular,
    right: MetricsSizes.regular,
    gap: MetricsSizes.small,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  top: { top: HEADER_MIN_HEIGHT + MetricsSizes.small },
  bottom: { bottom: aboveTabBar },
  item: { maxWidth: '100%' },
  toast: {
    paddingVertical: 12,
    paddingHorizontal: MetricsSizes.medium,
    borderRadius: 12,
    backgroundColor: Colors.darkCharcoalGray,
    boxShadow: '0 6px 20px rgba(0, 0, 0, 0.18)',
  },
  text: {
    fontSize: FontSize.small,
    lineHeight: LineHeight.medium,
  },
});

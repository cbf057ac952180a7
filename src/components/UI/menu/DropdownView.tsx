import { Children, type ReactNode, useId, useLayoutEffect, useRef, useState } from 'react';
import {
  Animated,
  type DimensionValue,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { useEvent } from '@/hooks/useEvent';
import { useTiming } from '@/hooks/useTiming';
import { arrowKeys } from '@/platform/input/arrowKeys';
import { rememberFocus } from '@/platform/input/focus';
import { target } from '@/platform/target';
import { Colors } from '@/theme/theme';
import { Portal } from '../overlay/OverlayHost';
import { useDismissKey } from '../overlay/useDismissKey';
import { PressArea } from '../PressArea';
import { type Frame, popupPosition } from './popupPosition';

interface Props {
  isOpened: boolean;
  onToggleDropdownView: (isOpened: boolean) => void;
  buttonContent: ReactNode;
  /** The menu items. */
  children?: ReactNode;
  disabled?: boolean;
  /** The top of the popup in the window, which replaces the computed one. */
  topPosition?: number;
  containerStyle?: StyleProp<ViewStyle>;
  popupContainerStyle?: StyleProp<ViewStyle>;
  buttonWrapperStyle?: StyleProp<ViewStyle>;
  /** The label for screen readers, if the trigger has no text. */
  accessibilityLabel?: string;
}

const ROW_HEIGHT = 60;
const WIDTH = target === 'web' ? 200 : 100;
const popup = { 'aria-haspopup': 'menu' };

const frameOf = (view: View) =>
  new Promise<Frame>((resolve) => {
    view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height }));
  });

/** A button that opens a popup beside it. */
export function DropdownView(props: Props) {
  const { isOpened, onToggleDropdownView, disabled } = props;
  const wrapper = useRef<View>(null);
  const id = useId();
  const [trigger, setTrigger] = useState<Frame>();

  const toggle = async () => {
    if (isOpened) return onToggleDropdownView(false);
    if (!wrapper.current) return;
    // The trigger may have moved since it was last pressed.
    setTrigger(await frameOf(wrapper.current));
    onToggleDropdownView(true);
  };
  return (
    <View
      ref={wrapper}
      style={[styles.wrapper, props.containerStyle]}
      testID="DropdownView-Wrapper"
    >
      <PressArea
        id={id}
        onPress={toggle}
        disabled={disabled}
        style={props.buttonWrapperStyle}
        testID="DropdownView-Button"
        aria-expanded={isOpened}
        aria-label={props.accessibilityLabel}
        {...popup}
      >
        {props.buttonContent}
      </PressArea>
      {isOpened && trigger && (
        <Portal isModal>
          <Popup {...props} trigger={trigger} triggerId={id} />
        </Portal>
      )}
    </View>
  );
}

const points = (value: DimensionValue | undefined): number =>
  typeof value === 'string' ? Number.parseInt(value, 10) || 0 : Number(value ?? 0);

type PopupProps = Props & { trigger: Frame; triggerId: string };

function Popup({ trigger, triggerId, children, topPosition, ...props }: PopupProps) {
  const page = useRef<View>(null);
  const menu = useRef<View>(null);
  const [room, setRoom] = useState<Frame>();
  const close = useEvent(() => props.onToggleDropdownView(false));
  useDismissKey(true, () => {
    close();
    return true;
  });
  const [moveFocus] = useState(rememberFocus);
  useLayoutEffect(() => (room ? moveFocus(menu.current) : undefined), [room, moveFocus]);

  const opacity = useTiming(room ? 1 : 0, { duration: 120 });

  const style = StyleSheet.flatten(props.popupContainerStyle) ?? {};
  const place =
    room &&
    popupPosition({
      room,
      trigger: { ...trigger, x: trigger.x - room.x, y: trigger.y - room.y },
      width: points(style.width) || WIDTH,
      height: points(style.height) || ROW_HEIGHT * Children.count(children),
      paddingTop: points(style.paddingTop ?? style.padding),
      paddingLeft: points(style.paddingLeft ?? style.padding),
      top: topPosition && topPosition - room.y,
    });
  return (
    <Animated.View
      ref={page}
      style={[StyleSheet.absoluteFill, { opacity }]}
      onLayout={async () => page.current && setRoom(await frameOf(page.current))}
      testID="DropdownView-Modal"
    >
      <Pressable style={StyleSheet.absoluteFill} onPress={close} aria-hidden tabIndex={-1} />
      {place && (
        <View style={[styles.popup, props.popupContainerStyle, place]}>
          <ScrollView bounces={false}>
            <View
              ref={menu}
              role="menu"
              aria-labelledby={triggerId}
              tabIndex={-1}
              style={styles.menu}
              {...arrowKeys('menuitem')}
            >
              {children}
            </View>
          </ScrollView>
        </View>
      )}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  wrapper: { position: 'relative', zIndex: 1 },
  popup: {
    position: 'absolute',
    overflow: 'hidden',
    borderRadius: 4,
    backgroundColor: Colors.white,
    boxShadow: '0 1px 10px rgba(0, 0, 0, 0.2)',
  },
  menu: { outlineWidth: 0, outlineStyle: 'solid' },
});

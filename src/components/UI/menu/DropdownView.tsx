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
import { BOTTOM_INSET, TOP_INSET } from '@/platform/layout/constants';
import { target } from '@/platform/target';
import { Colors } from '@/theme/theme';
import { Portal } from '../overlay/OverlayHost';
import { useDismissKey } from '../overlay/useDismissKey';
import { PressArea } from '../PressArea';
import { popupPosition, type WindowFrame } from './popupPosition';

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

const measureFrame = (view: View) =>
  new Promise<WindowFrame>((resolve) => {
    view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height }));
  });

/** A button that opens a popup beside it. */
export function DropdownView(props: Props) {
  const { isOpened, onToggleDropdownView, disabled } = props;
  const wrapper = useRef<View>(null);
  const id = useId();
  const [trigger, setTrigger] = useState<WindowFrame>();

  const toggle = async () => {
    if (isOpened) return onToggleDropdownView(false);
    if (!wrapper.current) return;
    // The trigger may have moved since it was last pressed.
    setTrigger(await measureFrame(wrapper.current));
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
        aria-haspopup="menu"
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

/** Returns a size from a style as a number, or 0 if the style does not set it. */
const toPoints = (value: DimensionValue | undefined): number =>
  typeof value === 'string' ? Number.parseInt(value, 10) || 0 : Number(value ?? 0);

type PopupProps = Props & { trigger: WindowFrame; triggerId: string };

function Popup({ trigger, triggerId, children, topPosition, ...props }: PopupProps) {
  const layer = useRef<View>(null);
  const menu = useRef<View>(null);
  const [container, setContainer] = useState<WindowFrame>();
  const close = useEvent(() => props.onToggleDropdownView(false));
  useDismissKey(true, () => {
    close();
    return true;
  });
  // The focus moves into the menu. When the menu closes, the focus returns to where it was.
  const [moveFocus] = useState(rememberFocus);
  useLayoutEffect(() => (container ? moveFocus(menu.current) : undefined), [container, moveFocus]);

  const opacity = useTiming(container ? 1 : 0, { duration: 120 });

  const style = StyleSheet.flatten(props.popupContainerStyle) ?? {};
  const position =
    container &&
    popupPosition({
      container,
      trigger: { ...trigger, x: trigger.x - container.x, y: trigger.y - container.y },
      width: toPoints(style.width) || WIDTH,
      height: toPoints(style.height) || ROW_HEIGHT * Children.count(children),
      paddingTop: toPoints(style.paddingTop ?? style.padding),
      paddingLeft: toPoints(style.paddingLeft ?? style.padding),
      top: topPosition && topPosition - container.y,
    });
  return (
    <Animated.View
      ref={layer}
      style={[styles.layer, { opacity }]}
      onLayout={async () => layer.current && setContainer(await measureFrame(layer.current))}
      testID="DropdownView-Modal"
    >
      <Pressable style={StyleSheet.absoluteFill} onPress={close} aria-hidden tabIndex={-1} />
      {position && (
        <View style={[styles.popup, props.popupContainerStyle, position]}>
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
  // The last items of a long menu would otherwise be beneath Android's navigation bar.
  layer: { ...StyleSheet.absoluteFill, top: TOP_INSET, bottom: BOTTOM_INSET },
  popup: {
    position: 'absolute',
    overflow: 'hidden',
    borderRadius: 4,
    backgroundColor: Colors.white,
    boxShadow: '0 1px 10px rgba(0, 0, 0, 0.2)',
  },
  menu: { outlineWidth: 0, outlineStyle: 'solid' },
});

import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, type RefreshControlProps, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { usePull } from '@/hooks/usePull';
import { Colors, FontFamily, FontSize } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { PressArea } from './PressArea';
import { Text } from './Text';

/** The distance in points by which the finger must move down. */
const MIN_PULL = 100;
const SIZE = 40;

type Props = RefreshControlProps & { children?: ReactNode };

/**
 * Browsers have no such control. React Native for the web renders a list as a child of its
 * `refreshControl`. For the keyboard there is a button, which appears when it has the focus.
 */
export function RefreshControl({
  refreshing,
  onRefresh,
  enabled = true,
  children,
  ...look
}: Props) {
  const translate = useTranslation();
  const view = useRef<View>(null);
  const [isButtonShown, setButtonShown] = useState(false);
  const top = look.progressViewOffset ?? 0;
  const pulled = useSharedValue(0);
  const lists = () => {
    const around: unknown = view.current;
    return around instanceof Element ? [...around.children] : [];
  };
  const isAtTop = () => lists().every((list) => list.scrollTop <= 0);
  // The button comes before the list, so it scrolls to the top: a collapsed header opens there, and its
  // buttons can be reached.
  const showButton = () => {
    setButtonShown(true);
    for (const list of lists()) list.scrollTop = 0;
  };

  const pull = usePull({
    view,
    isEnabled: enabled && !refreshing,
    canStart: isAtTop,
    onPull: (distance) => pulled.set(Math.min(1.3, distance / MIN_PULL)),
    onRelease: () => {
      if (pulled.get() >= 1) onRefresh?.();
      pulled.set(withTiming(0));
    },
  });
  useEffect(() => pulled.set(withTiming(refreshing ? 1 : 0)), [refreshing, pulled]);
  const indicator = useAnimatedStyle(() => ({
    opacity: Math.min(1, pulled.get() * 2),
    transform: [
      { translateY: pulled.get() * (SIZE + 16) - SIZE },
      { rotate: `${pulled.get() * 270}deg` },
    ],
  }));

  return (
    <GestureDetector gesture={pull} touchAction="pan-y">
      <View ref={view} style={[look.style, styles.around]}>
        <PressArea
          onPress={() => enabled && !refreshing && onRefresh?.()}
          onFocus={showButton}
          onBlur={() => setButtonShown(false)}
          style={[styles.button, { top: top + 16 }, !isButtonShown && styles.hidden]}
        >
          <Text style={styles.text}>{translate('buttons.refresh')}</Text>
        </PressArea>
        {children}
        <Animated.View style={[styles.indicator, { top }, indicator]} aria-hidden={!refreshing}>
          <ActivityIndicator
            color={look.tintColor ?? Colors.black}
            animating={refreshing}
            hidesWhenStopped={false}
          />
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  around: { overflow: 'hidden' },
  indicator: {
    position: 'absolute',
    alignSelf: 'center',
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SIZE / 2,
    backgroundColor: Colors.white,
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.15)',
    pointerEvents: 'none',
  },
  button: {
    position: 'absolute',
    zIndex: 1,
    alignSelf: 'center',
    paddingVertical: 10,
    paddingHorizontal: 18,
    borderRadius: 20,
    backgroundColor: Colors.white,
    boxShadow: '0 2px 10px rgba(0, 0, 0, 0.15)',
  },
  hidden: { opacity: 0, pointerEvents: 'none' },
  text: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.small },
});

import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, type RefreshControlProps, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { usePull } from '@/hooks/usePull';
import { Colors, FontFamily, FontSize } from '@/theme/theme';
import { useTranslation } from '@/translations/translate';
import { PressArea } from './PressArea';
import { Text } from './Text';

/** The distance in points by which the finger must move down to refresh. */
const MIN_PULL = 100;
const SIZE = 40;

type Props = RefreshControlProps & { children?: ReactNode };

/**
 * Replaces the control that browsers lack. React Native for the web renders a list as a child of its
 * `refreshControl`. Keyboard users get a button, which appears when it has the focus.
 */
export function RefreshControl({
  refreshing,
  onRefresh,
  enabled = true,
  children,
  ...props
}: Props) {
  const translate = useTranslation();
  const view = useRef<View>(null);
  const [isButtonShown, setButtonShown] = useState(false);
  const top = props.progressViewOffset ?? 0;
  const pullProgress = useSharedValue(0);
  /** Returns the list, and also the button and the indicator, which never scroll. */
  const childElements = () => {
    const element: unknown = view.current;
    return element instanceof Element ? [...element.children] : [];
  };
  const isAtTop = () => childElements().every((element) => element.scrollTop <= 0);
  // Scrolling the list to its top expands a collapsed header, so that the keyboard can reach the header's
  // buttons.
  const showButton = () => {
    setButtonShown(true);
    for (const element of childElements()) element.scrollTop = 0;
  };

  const pull = usePull({
    view,
    isEnabled: enabled && !refreshing,
    canStart: isAtTop,
    onPull: (distance) => pullProgress.set(Math.min(1.3, distance / MIN_PULL)),
    onRelease: () => {
      if (pullProgress.get() >= 1) onRefresh?.();
      pullProgress.set(withTiming(0));
    },
  });
  useEffect(() => pullProgress.set(withTiming(refreshing ? 1 : 0)), [refreshing, pullProgress]);
  const indicator = useAnimatedStyle(() => ({
    opacity: Math.min(1, pullProgress.get() * 2),
    transform: [
      { translateY: pullProgress.get() * (SIZE + 16) - SIZE },
      { rotate: `${pullProgress.get() * 270}deg` },
    ],
  }));

  return (
    <GestureDetector gesture={pull} touchAction="pan-y">
      <View ref={view} style={[props.style, styles.wrapper]}>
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
            color={props.tintColor ?? Colors.black}
            animating={refreshing}
            hidesWhenStopped={false}
          />
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  wrapper: { overflow: 'hidden' },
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

/*
 * Draws a box with a tick and an optional title as one pressable control. The parent owns the
 * state: a press only calls `onPress`, and the tick moves once `isChecked` comes back changed. An
 * effect then springs a shared value towards 0 or 1, and that value scales the tick.
 */
import { memo, useEffect } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { BigTickIcon } from '@/components/Icons/BigTickIcon';
import { Colors, FontSize, LineHeight, MetricsSizes } from '@/theme/theme';
import { PressArea } from './PressArea';
import { Text } from './Text';

interface Props {
  isChecked?: boolean;
  title?: string;
  /** The parent must change `isChecked`. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  theme?: 'light' | 'dark';
  /** The label for screen readers, if there is no title. */
  accessibilityLabel?: string;
  /** Hides the box from the keyboard and screen readers: for them, the row around it is the checkbox. */
  isDecorative?: boolean;
}

/**
 * The damping is low for this stiffness, so the value overshoots its end before it settles.
 */
const spring = { velocity: 13, damping: 12, stiffness: 85 };

export const Checkbox = memo(function Checkbox({
  isChecked = false,
  title,
  onPress,
  style,
  textStyle,
  theme = 'light',
  accessibilityLabel,
  isDecorative = false,
}: Props) {
  const styles = theme === 'dark' ? dark : light;
  // The value starts at its end, so a box that is checked from the beginning shows its tick at
  // once. The effect then finds 1 equal to 1 and starts no spring.
  const scale = useSharedValue(isChecked ? 1 : 0);
  useEffect(() => {
    const end = isChecked ? 1 : 0;
    if (scale.get() !== end) scale.set(withSpring(end, spring));
  }, [isChecked, scale]);
  // On the way to 0 the spring dips below it, and a scale of -0.1 would show the tick again,
  // mirrored. The clamp keeps it at 0. An overshoot above 1 may stay, because the box hides what
  // overflows.
  const scaling = useAnimatedStyle(() => ({ transform: [{ scale: Math.max(0, scale.get()) }] }));

  return (
    <PressArea
      role="checkbox"
      aria-checked={isChecked}
      aria-label={accessibilityLabel}
      onPress={() => onPress?.()}
      {...(isDecorative && { 'aria-hidden': true, tabIndex: -1 })}
      dimsOnPress={false}
      hitSlop={MetricsSizes.small}
      style={styles.control}
      testID="Checkbox-Touchable"
    >
      <View style={[styles.box, style]}>
        <Animated.View style={[styles.checkmark, scaling]} testID="Checkbox-Checkmark">
          <View style={styles.tick}>
            <BigTickIcon size={TICK_SIZE} color={theme === 'dark' ? Colors.white : Colors.black} />
          </View>
        </Animated.View>
      </View>
      {title ? (
        <Text style={[styles.title, textStyle]} testID="Checkbox-Title">
          {title}
        </Text>
      ) : null}
    </PressArea>
  );
});

const SIZE = 22;
/**
 * The tick has (22 - 15) / 2 = 3.5 points on each side.
 */
const TICK_SIZE = 15;
// The tick is centred by a transform, because browsers lay out images at whole pixels only.
const TICK_OFFSET = (SIZE - TICK_SIZE) / 2;

/**
 * Any theme but `dark`, also none, gives the light styles.
 */
export const getCheckboxStyles = (theme?: string) => {
  const isDark = theme === 'dark';
  return StyleSheet.create({
    control: { flexDirection: 'row', alignItems: 'center', borderRadius: 8 },
    box: {
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      width: SIZE,
      height: SIZE,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: isDark ? Colors.white : Colors.whisper,
    },
    tick: { transform: [{ translateX: TICK_OFFSET }, { translateY: TICK_OFFSET }] },
    checkmark: {
      width: SIZE,
      height: SIZE,
      borderRadius: 8,
      backgroundColor: isDark ? Colors.black : Colors.white,
    },
    title: {
      flexShrink: 1,
      marginLeft: MetricsSizes.small,
      fontSize: FontSize.regular,
      lineHeight: LineHeight.medium,
      color: isDark ? Colors.white : Colors.eerieBlack,
    },
  });
};

/**
 * Both sheets are built once and shared by all checkboxes. They must stay below the sizes, which
 * cannot be read before their lines have run.
 */
const light = getCheckboxStyles('light');
const dark = getCheckboxStyles('dark');

/*
 * Draws equally wide tabs in a row and one indicator that slides beneath them. Two inputs drive
 * it: `focusedTab` sets the label colours and `aria-selected` through a React render, while the
 * shared `position` moves the indicator without one. The indicator can therefore stand between two
 * tabs during a swipe while the colours still mark the old one. A press only reports the name
 * through `onPress`; the parent then changes both inputs.
 */
import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';
import { Text } from '@/components/UI/Text';
import { arrowKeys } from '@/platform/input/arrowKeys';
import { Colors, FontFamily, FontSize } from '@/theme/theme';
import { PressArea } from '../PressArea';

export interface TabBarProps {
  tabs: readonly { name: string; label: string }[];
  focusedTab: string;
  /** The index of the visible tab, with a fraction during the change from one to the next. */
  position: SharedValue<number>;
  onPress: (name: string) => void;
}

interface Props extends TabBarProps {
  /** Each of these styles replaces the whole default look of its part, but not the layout. */
  wrapperStyle?: StyleProp<ViewStyle>;
  /**
   * The measured tab width is applied after this style, so a `width` given here has no effect.
   */
  indicatorStyle?: StyleProp<ViewStyle>;
  tabStyle?: StyleProp<ViewStyle>;
  /**
   * A `color` given here is overridden; use `colors` for that.
   */
  labelStyle?: StyleProp<TextStyle>;
  colors?: { active?: string; inactive?: string };
}

/** The tab bar of `CollapsibleTabs`, with a line under the visible tab. */
export function CustomTabBar({ tabs, focusedTab, position, onPress, ...styleProps }: Props) {
  const { active = Colors.eerieBlack, inactive = Colors.trolleyGrey } = styleProps.colors ?? {};
  // Stays 0 until the first layout, so the indicator has no width at first. Layouts of width 0 are
  // ignored, which keeps the last real width.
  const [width, setWidth] = useState(0);
  const tabWidth = width / tabs.length;
  // With a width of 300 and three tabs, `tabWidth` is 100, and a position of 1.5 puts the
  // indicator at 150, halfway between the second and third tabs.
  const sliding = useAnimatedStyle(() => ({
    transform: [{ translateX: position.get() * tabWidth }],
  }));
  return (
    <View
      style={[styles.bar, styleProps.wrapperStyle ?? styles.wrapper]}
      role="tablist"
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setWidth(layout.width)}
      {...arrowKeys('tab')}
    >
      {tabs.map(({ name, label }) => (
        <PressArea
          key={name}
          role="tab"
          aria-selected={name === focusedTab}
          onPress={() => onPress(name)}
          style={[styles.tab, styleProps.tabStyle ?? styles.line]}
        >
          <Text
            numberOfLines={1}
            style={[
              styleProps.labelStyle ?? styles.label,
              { color: name === focusedTab ? active : inactive },
            ]}
          >
            {label}
          </Text>
        </PressArea>
      ))}
      <Animated.View
        style={[
          styles.indicator,
          styleProps.indicatorStyle ?? styles.indicatorLine,
          { width: tabWidth },
          sliding,
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flex: 1, flexDirection: 'row' },
  wrapper: { backgroundColor: Colors.white },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 8 },
  line: { borderBottomWidth: 1, borderColor: Colors.whisper },
  label: { fontFamily: FontFamily.inter.medium, fontSize: FontSize.small },
  indicator: { position: 'absolute', bottom: 0, left: 0, pointerEvents: 'none' },
  indicatorLine: { height: 4, backgroundColor: Colors.black },
});

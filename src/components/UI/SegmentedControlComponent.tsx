/*
 * Shows values as equally wide segments with a marker that slides behind the selected one. The
 * parent owns the selection: a press only reports a value, and the marker moves once a new
 * `selectedIndex` comes back. Two measurements feed the rendering. The layout width gives the
 * marker its size and offset, and the measured labels give one font size for all segments.
 */
import { memo, useEffect, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { arrowKeys } from '@/platform/input/arrowKeys';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { Colors, FontFamily, FontSize, MetricsSizes } from '@/theme/theme';
import { PressArea } from './PressArea';
import { MIN_SEGMENT_FONT_SIZE, segmentFontSize } from './segmentFontSize';
import { Text } from './Text';

interface Props {
  /**
   * The values must be unique, since each is the React key of its segment.
   */
  values?: readonly string[];
  /** The labels for the values at the same positions. */
  labels?: readonly string[];
  /**
   * An index outside the values leaves every segment unselected.
   */
  selectedIndex?: number;
  onValueChange?: (value: string) => void;
  /** Marks the selected segment in white instead of black. */
  light?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/**
 * The control's padding and the marker's offset both use this, so that the marker lines up with
 * the segments.
 */
const INSET = 2;

/** A row of segments, one of which is selected. */
export const SegmentedControlComponent = memo(function SegmentedControlComponent({
  values = [],
  labels = [],
  selectedIndex = 0,
  onValueChange,
  light = false,
  disabled = false,
  style,
  testID,
}: Props) {
  // A missing or empty label falls back to the value: values "own" and "new" with the single label
  // "Mine" show "Mine" and "new".
  const texts = values.map((value, index) => labels[index] || value);
  const [fontSize, setFontSize] = useState<number>(FontSize.small);
  // `texts` is a new array at each render and would restart the effect every time. A string
  // compares by content, so labels are measured again only when they change. Splitting it restores
  // them, provided that no label contains a line break.
  const joinedTexts = texts.join('\n');
  useEffect(() => {
    // Measuring is asynchronous, so a result for old labels could arrive after they changed or
    // after unmounting. The cleanup makes such a result count for nothing. If measuring fails, the
    // previous size stays.
    let isCurrent = true;
    segmentFontSize(joinedTexts.split('\n'))
      .then((size) => isCurrent && setFontSize(size))
      .catch((error) => debug.error('The segments could not be measured', error));
    return () => {
      isCurrent = false;
    };
  }, [joinedTexts]);
  // A label that does not fit at the smallest size gets a second line.
  const wraps = fontSize === MIN_SEGMENT_FONT_SIZE;

  // Stays 0 until the first layout, and the marker is not rendered before that.
  const [width, setWidth] = useState(0);
  // A width of 304 with three segments gives (304 - 4) / 3 = 100 points each. Without segments
  // this divides by 0, but then no marker is rendered.
  const segmentWidth = (width - 2 * INSET) / texts.length;
  // Counted in segments, not points: halfway from index 0 to 1 it is 0.5, or 50 points at a
  // segment width of 100. A new layout width therefore moves the marker without an animation of
  // its own.
  const position = useSharedValue(selectedIndex);
  useEffect(() => {
    position.set(withTiming(selectedIndex, { duration: 180 }));
  }, [position, selectedIndex]);
  const sliding = useAnimatedStyle(() => ({
    transform: [{ translateX: position.get() * segmentWidth }],
  }));

  /** Segments with the same text all select the value of the first one. */
  const select = (text: string) => {
    const value = values[texts.indexOf(text)];
    if (value !== undefined) onValueChange?.(value);
  };
  return (
    <View
      role="radiogroup"
      aria-disabled={disabled}
      style={[styles.control, disabled && styles.disabled, style]}
      testID={testID}
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setWidth(layout.width)}
      {...arrowKeys('radio')}
    >
      {width > 0 && texts.length > 0 && (
        <Animated.View
          style={[
            styles.selection,
            light && styles.lightSelection,
            { width: segmentWidth },
            sliding,
          ]}
        />
      )}
      {texts.map((text, index) => {
        // A press on the selected segment reports nothing, so `onValueChange` is called only for a
        // press on another one.
        const isSelected = index === selectedIndex;
        return (
          <PressArea
            key={values[index]}
            role="radio"
            aria-checked={isSelected}
            disabled={disabled}
            onPress={() => !isSelected && select(text)}
            style={styles.segment}
          >
            <Text
              numberOfLines={wraps ? 2 : 1}
              allowFontScaling={false}
              style={[
                styles.text,
                { fontSize },
                wraps && styles.wrapping,
                isSelected && (light ? styles.lightSelected : styles.selected),
              ]}
            >
              {text}
            </Text>
          </PressArea>
        );
      })}
    </View>
  );
});

/**
 * `flex: 1` gives the segments equal widths, on which the marker's computed width and offset rely.
 * The segments have no background, since the marker lies behind them and must show through.
 */
const styles = StyleSheet.create({
  control: {
    flexDirection: 'row',
    height: 40 * layoutHelper.getFontScaleIndex(),
    padding: INSET,
    borderRadius: 10,
    backgroundColor: layoutHelper.selectIOS(Colors.white, Colors.whiteSmoke),
  },
  disabled: { opacity: 0.5 },
  selection: {
    position: 'absolute',
    top: INSET,
    bottom: INSET,
    left: INSET,
    borderRadius: 8,
    backgroundColor: Colors.black,
  },
  lightSelection: {
    backgroundColor: layoutHelper.selectIOS(Colors.whisper, Colors.white),
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.16)',
  },
  segment: { flex: 1, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  text: { color: Colors.black },
  wrapping: { paddingHorizontal: MetricsSizes.tiny, textAlign: 'center' },
  selected: { color: Colors.white },
  // The white background hardly differs from the grey beside it, so the text is bold as well.
  lightSelected: { fontFamily: FontFamily.inter.semiBold, color: Colors.eerieBlack },
});

import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { Colors } from '@/theme/theme';

export interface IconProps {
  size?: number;
  color?: string;
  /** The style of the SVG element. */
  style?: StyleProp<ViewStyle>;
  testID?: string;
  /** Screen readers read the label aloud. They skip an icon without a label. */
  accessibilityLabel?: string;
}

interface DrawingProps extends IconProps {
  /** The width and the height default to `size`. */
  width?: number;
  height?: number;
  /** The left, top, width and height of the drawing's coordinates. */
  viewBox?: string;
  /** A path that is stroked. */
  lines?: string;
  strokeWidth?: number;
  /** A path that is filled with the colour. */
  solid?: string;
  /** Further shapes, which are stroked in the same way. */
  children?: ReactNode;
}

/** The base of all icons. By default the drawing is 24 units wide and high, and its lines are 2 units wide. */
export function Icon({
  size = 24,
  width = size,
  height = size,
  color = Colors.black,
  viewBox = '0 0 24 24',
  lines,
  strokeWidth = 2,
  solid,
  children,
  style,
  testID,
  accessibilityLabel,
}: DrawingProps) {
  const drawing = (
    <Svg
      width={width}
      height={height}
      viewBox={viewBox}
      fill="none"
      stroke={color}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      style={style}
      testID={testID}
      aria-hidden
    >
      {solid && <Path d={solid} fill={color} stroke="none" />}
      {lines && <Path d={lines} />}
      {children}
    </Svg>
  );
  if (!accessibilityLabel) return drawing;
  return (
    <View accessible accessibilityRole="image" accessibilityLabel={accessibilityLabel}>
      {drawing}
    </View>
  );
}

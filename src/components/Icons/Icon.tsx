import type { ReactNode } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Path, Svg } from 'react-native-svg';
import { Colors } from '@/theme/theme';

export interface IconProps {
  size?: number;
  color?: string;
  /** Of the drawing's frame. */
  style?: StyleProp<ViewStyle>;
  testID?: string;
  /** Read aloud. An icon without one is decoration, and screen readers pass over it. */
  accessibilityLabel?: string;
}

interface DrawingProps extends IconProps {
  /** Frames are square unless these say otherwise. */
  width?: number;
  height?: number;
  /** The coordinates that fill the frame: left, top, width, height. */
  box?: string;
  /** A path drawn as a line. */
  lines?: string;
  strokeWidth?: number;
  /** A path filled with the colour. */
  solid?: string;
  /** Further shapes; they are lines of the same kind. */
  children?: ReactNode;
}

/** What all icons share: the grid of 24 units, lines of 2 with round ends and corners, the frame. */
export function Icon({
  size = 24,
  width = size,
  height = size,
  color = Colors.black,
  box = '0 0 24 24',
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
      viewBox={box}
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

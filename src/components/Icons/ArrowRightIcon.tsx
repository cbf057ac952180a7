/*
 * Draws an arrow to the right on a white disc, where callers can choose only the size.
 */
import { Circle, Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const ArrowRightIcon = ({ size = 16 }: Pick<IconProps, 'size'>) => (
  <Icon size={size} viewBox="0 0 16 16" strokeWidth={1.5}>
    <Circle cx={8} cy={8} r={7} fill={Colors.white} />
    <Path d="M5 8h6M8.5 5.5 11 8l-2.5 2.5" />
  </Icon>
);

/*
 * Draws a clock face on a disc at a fixed size. The disc comes first, or it would cover the clock.
 */
import { Circle, Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const ClockIcon = () => (
  <Icon width={32} height={32} viewBox="0 0 32 32" color={Colors.white}>
    <Circle cx={16} cy={16} r={16} fill={Colors.black} stroke="none" />
    <Path d="M7 16a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM16 10.5V16l4 2.3" />
  </Icon>
);

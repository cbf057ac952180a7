/*
 * Draws a ring with a dot above a short line, on a disc. The box is 33 high, so the centre lies at
 * 16.5.
 */
import { Circle, Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const CoinsIcon = () => (
  <Icon width={32} height={33} viewBox="0 0 32 33" color={Colors.white}>
    <Circle cx={16} cy={16.5} r={16} fill={Colors.black} stroke="none" />
    <Path d="M7 16.5a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM16 16v4.5M16 12.5v.01" />
  </Icon>
);

/*
 * Draws a dollar sign on a disc at a fixed size. The disc comes first, since later shapes cover
 * earlier ones.
 */
import { Circle, Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const DollarIcon = () => (
  <Icon width={32} height={32} viewBox="0 0 32 32" color={Colors.white}>
    <Circle cx={16} cy={16} r={16} fill={Colors.black} stroke="none" />
    <Path d="M16 8v16M19.8 12.8c-.6-1.3-2-2-3.8-2-2.2 0-3.8 1-3.8 2.6 0 3.6 7.6 1.6 7.6 5.2 0 1.6-1.6 2.6-3.8 2.6-1.9 0-3.3-.8-3.9-2.1" />
  </Icon>
);

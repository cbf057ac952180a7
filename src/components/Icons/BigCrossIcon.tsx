/*
 * Draws a white cross on two discs at a fixed size. The order matters, since later shapes cover
 * earlier ones.
 */
import { Circle, Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const BigCrossIcon = () => (
  <Icon size={138} viewBox="0 0 138 138" color={Colors.white} strokeWidth={8}>
    <Circle cx={69} cy={69} r={69} fill="#FEE6EB" stroke="none" />
    <Circle cx={69} cy={69} r={46} fill="#F94E6C" stroke="none" />
    <Path d="M54 54l30 30M84 54 54 84" />
  </Icon>
);

import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

const UP =
  'M6.79 4.29a1 1 0 0 1 1.42 0l4 4a1 1 0 0 1-1.42 1.42L8.5 7.41V20a1 1 0 0 1-2 0V7.41L4.21 9.71a1 1 0 0 1-1.42-1.42Z';
const DOWN =
  'M17.21 20.71a1 1 0 0 1-1.42 0l-4-4a1 1 0 0 1 1.42-1.42l2.29 2.3V5a1 1 0 0 1 2 0v12.59l2.29-2.3a1 1 0 0 1 1.42 1.42Z';

export const SwitchIcon = ({ size }: Pick<IconProps, 'size'>) => (
  <Icon size={size} viewBox="0 0 24 25" color={Colors.eerieBlack} solid={UP + DOWN} />
);

import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const SmallCrossIcon = ({ size = 14, color = Colors.trolleyGrey, ...props }: IconProps) => (
  <Icon {...props} size={size} color={color} viewBox="0 0 14 14" lines="M3 3l8 8M11 3l-8 8" />
);

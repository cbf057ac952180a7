import { Colors } from '@/theme/theme';
import { EMBLEM } from './emblem';
import { Icon, type IconProps } from './Icon';

export const NorvixLogoIcon = ({ size = 70, color = Colors.white, ...props }: IconProps) => (
  <Icon
    {...props}
    width={size}
    height={size / 1.5}
    color={color}
    viewBox="0 0 61 37"
    solid={EMBLEM}
  />
);

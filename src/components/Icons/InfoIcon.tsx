import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const InfoIcon = ({ size = 18, color = Colors.blueGray, ...props }: IconProps) => (
  <Icon
    {...props}
    size={size}
    color={color}
    lines="M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM12 11.5V16M12 8v.01"
  />
);

import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const WarningIcon = ({ color = Colors.carnation, ...props }: IconProps) => (
  <Icon
    {...props}
    color={color}
    lines="M9.75 5.11A2.6 2.6 0 0 1 14.25 5.11L20.76 16.4A2.6 2.6 0 0 1 18.5 20.3L5.5 20.3A2.6 2.6 0 0 1 3.24 16.4ZM12 9v4.5M12 16.8v.01"
  />
);

/*
 * Draws a pencil that is white and of size 16 unless the caller chooses otherwise.
 */
import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const EditIcon = ({ size = 16, color = Colors.white, ...props }: IconProps) => (
  <Icon
    {...props}
    size={size}
    color={color}
    lines="M4 20l1-4.6L16 4.4a2 2 0 0 1 2.8 0l.8.8a2 2 0 0 1 0 2.8L8.6 19ZM13.6 6.8l3.6 3.6"
  />
);

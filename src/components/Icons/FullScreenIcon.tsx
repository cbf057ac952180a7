import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const FullScreenIcon = ({ color = Colors.white, ...props }: IconProps) => (
  <Icon {...props} color={color} lines="M14 4h6v6M20 4l-6.5 6.5M10 20H4v-6M4 20l6.5-6.5" />
);

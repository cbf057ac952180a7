import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const PlaybackIcon = ({ color = Colors.white, ...props }: IconProps) => (
  <Icon
    {...props}
    color={color}
    solid="M6 5.77A2 2 0 0 1 9.04 4.06L19.22 10.29A2 2 0 0 1 19.22 13.71L9.04 19.94A2 2 0 0 1 6 18.23Z"
  />
);

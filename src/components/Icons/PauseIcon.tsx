import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const PauseIcon = ({ color = Colors.white, ...props }: IconProps) => (
  <Icon
    {...props}
    color={color}
    solid="M7 4H8.5a1.5 1.5 0 0 1 1.5 1.5V18.5a1.5 1.5 0 0 1-1.5 1.5H7a1.5 1.5 0 0 1-1.5-1.5V5.5a1.5 1.5 0 0 1 1.5-1.5ZM15.5 4H17a1.5 1.5 0 0 1 1.5 1.5V18.5a1.5 1.5 0 0 1-1.5 1.5H15.5a1.5 1.5 0 0 1-1.5-1.5V5.5a1.5 1.5 0 0 1 1.5-1.5Z"
  />
);

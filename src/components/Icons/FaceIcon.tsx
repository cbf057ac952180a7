/*
 * Draws two eyes and a smile between four corner brackets.
 */
import { Icon, type IconProps } from './Icon';

export const FaceIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M3.5 8.5v-2a3 3 0 0 1 3-3h2M15.5 3.5h2a3 3 0 0 1 3 3v2M20.5 15.5v2a3 3 0 0 1-3 3h-2M8.5 20.5h-2a3 3 0 0 1-3-3v-2M9 9v1M15 9v1M8.8 14.5a4.6 4.6 0 0 0 6.4 0"
  />
);

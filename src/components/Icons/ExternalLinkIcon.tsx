/*
 * Draws an arrow that leaves an open box, at size 20 by default.
 */
import { Icon, type IconProps } from './Icon';

export const ExternalLinkIcon = ({ size = 20, ...props }: IconProps) => (
  <Icon
    {...props}
    size={size}
    lines="M11 5H7a3 3 0 0 0-3 3v9a3 3 0 0 0 3 3h9a3 3 0 0 0 3-3v-4M15 4h5v5M20 4l-8.5 8.5"
  />
);

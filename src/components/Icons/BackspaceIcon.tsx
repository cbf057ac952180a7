/*
 * Draws a key that points left with a cross inside, at size 28 by default.
 */
import { Icon, type IconProps } from './Icon';

export const BackspaceIcon = ({ size = 28, ...props }: IconProps) => (
  <Icon
    {...props}
    size={size}
    lines="M9.3 5H18a3 3 0 0 1 3 3v8a3 3 0 0 1-3 3H9.3a3 3 0 0 1-2.2-1L3 13.3a2 2 0 0 1 0-2.6L7.1 6a3 3 0 0 1 2.2-1ZM11 9.5l5 5M16 9.5l-5 5"
  />
);

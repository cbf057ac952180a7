/*
 * Draws a bin with a lid, a handle and two vertical grooves.
 */
import { Icon, type IconProps } from './Icon';

export const BinIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M4 6.5h16M9 6.5V4.5a1 1 0 0 1 1-1h4a1 1 0 0 1 1 1v2M6 6.5l.8 12.1a2 2 0 0 0 2 1.9h6.4a2 2 0 0 0 2-1.9L18 6.5M10 11v5M14 11v5"
  />
);

/*
 * Draws a rounded square and, behind it, only the uncovered part of a second one.
 */
import { Icon, type IconProps } from './Icon';

export const CopyIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M12 9h6a3 3 0 0 1 3 3v6a3 3 0 0 1-3 3h-6a3 3 0 0 1-3-3v-6a3 3 0 0 1 3-3ZM5.5 15A2.5 2.5 0 0 1 3 12.5V6a3 3 0 0 1 3-3h6.5A2.5 2.5 0 0 1 15 5.5"
  />
);

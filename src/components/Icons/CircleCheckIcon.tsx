/*
 * Draws a tick inside a ring, with a path callers cannot replace.
 */
import { Icon, type IconProps } from './Icon';

export const CircleCheckIcon = (props: IconProps) => (
  <Icon {...props} lines="M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM8 12.3l2.8 2.8L16 9.5" />
);

/*
 * Draws a downward arrow whose path the caller's props cannot replace.
 */
import { Icon, type IconProps } from './Icon';

export const ArrowBottomIcon = (props: IconProps) => (
  <Icon {...props} lines="M12 4v16M5.5 13.5 12 20l6.5-6.5" />
);

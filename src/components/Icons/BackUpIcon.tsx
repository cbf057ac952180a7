/*
 * Draws an arrow that circles back around a short central mark.
 */
import { Icon, type IconProps } from './Icon';

export const BackUpIcon = (props: IconProps) => (
  <Icon {...props} lines="M4.5 4.5V9H9M4.9 9A8 8 0 1 1 4 13.5M12 11v2.5" />
);

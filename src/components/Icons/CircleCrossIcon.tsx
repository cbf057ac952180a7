/*
 * Draws a cross inside a ring, and also accepts a stroke width.
 */
import { Icon, type IconProps } from './Icon';

interface Props extends IconProps {
  strokeWidth?: number;
}

export const CircleCrossIcon = (props: Props) => (
  <Icon {...props} lines="M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM9 9l6 6M15 9l-6 6" />
);

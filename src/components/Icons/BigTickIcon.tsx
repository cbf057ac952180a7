/*
 * Draws a tick in a 72-unit box, and lets callers change the stroke width as well.
 */
import { Icon, type IconProps } from './Icon';

interface Props extends IconProps {
  strokeWidth?: number;
}

export const BigTickIcon = ({ size = 50, strokeWidth = 7, ...props }: Props) => (
  <Icon
    {...props}
    size={size}
    viewBox="0 0 72 72"
    strokeWidth={strokeWidth}
    lines="M11 38l16 16 34-34"
  />
);

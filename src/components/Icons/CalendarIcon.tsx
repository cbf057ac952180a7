/*
 * Draws a calendar sheet with a header line and two rings.
 */
import { Icon, type IconProps } from './Icon';

export const CalendarIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M7 5H17a3 3 0 0 1 3 3V17a3 3 0 0 1-3 3H7a3 3 0 0 1-3-3V8a3 3 0 0 1 3-3ZM4 10h16M8.5 3v3.5M15.5 3v3.5"
  />
);

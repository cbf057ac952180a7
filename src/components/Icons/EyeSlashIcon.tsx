/*
 * Draws an eye with a diagonal bar. The outline has gaps near the bar, so that the two do not
 * cross.
 */
import { Icon, type IconProps } from './Icon';

export const EyeSlashIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M4.5 4.5l15 15M9.45 5.85C10.27 5.62 11.12 5.5 12 5.5C16 5.5 19.4 8 21.5 12C20.62 13.68 19.51 15.1 18.22 16.17M14.1 18.26C13.42 18.42 12.72 18.5 12 18.5C8 18.5 4.6 16 2.5 12C3.38 10.32 4.49 8.9 5.78 7.83"
  />
);

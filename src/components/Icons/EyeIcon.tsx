/*
 * Draws an eye from a curved outline and a ring for the iris.
 */
import { Icon, type IconProps } from './Icon';

export const EyeIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M2.5 12C4.6 8 8 5.5 12 5.5C16 5.5 19.4 8 21.5 12C19.4 16 16 18.5 12 18.5C8 18.5 4.6 16 2.5 12ZM9 12a3 3 0 1 0 6 0a3 3 0 1 0-6 0Z"
  />
);

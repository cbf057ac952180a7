/*
 * Draws a compass: a ring with a slanted needle inside.
 */
import { Icon, type IconProps } from './Icon';

export const ExploreIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM15.8 8.2l-2.2 5.4-5.4 2.2 2.2-5.4Z"
  />
);

/*
 * Draws an upward arrow as a filled shape; callers can set only its size.
 */
import { Icon, type IconProps } from './Icon';

export const ArrowTopIcon = ({ size }: Pick<IconProps, 'size'>) => (
  <Icon
    size={size}
    solid="M11.29 3.29a1 1 0 0 1 1.42 0l6 6a1 1 0 0 1-1.42 1.42L13 6.41V20a1 1 0 0 1-2 0V6.41l-4.29 4.3a1 1 0 0 1-1.42-1.42Z"
  />
);

/*
 * Draws an arrow to the upper right as a filled shape in a fixed 16-unit box.
 */
import { Icon, type IconProps } from './Icon';

export const ArrowTopRightIcon = (props: IconProps) => (
  <Icon
    {...props}
    viewBox="0 0 16 16"
    solid="M5.75 3.08h6.5a.67.67 0 0 1 .67.67v6.5a.67.67 0 0 1-1.34 0V5.36l-7.11 7.11a.67.67 0 0 1-.94-.94l7.11-7.11H5.75a.67.67 0 0 1 0-1.34Z"
  />
);

/*
 * Draws a white camera. The larger lens circle runs against the outline and the smaller one with
 * it, which leaves an empty ring in the body.
 */
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const CameraIcon = () => (
  <Icon
    size={16}
    viewBox="0 0 24 24"
    color={Colors.white}
    solid="M9.4 3h5.2a2 2 0 0 1 1.7.9L17.7 6H19a3 3 0 0 1 3 3v9a3 3 0 0 1-3 3H5a3 3 0 0 1-3-3V9a3 3 0 0 1 3-3h1.3l1.4-2.1A2 2 0 0 1 9.4 3ZM7 13a5 5 0 1 0 10 0a5 5 0 1 0-10 0ZM9 13a3 3 0 1 1 6 0a3 3 0 1 1-6 0Z"
  />
);

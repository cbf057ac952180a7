/*
 * Draws a diamond in two filled parts with a gap between them, in white and without any props.
 */
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const EthereumIcon = () => (
  <Icon
    color={Colors.white}
    solid="M11.58 2.2a.5.5 0 0 1 .84 0L18.3 11.6a.5.5 0 0 1-.17.7l-5.88 3.4a.5.5 0 0 1-.5 0L5.87 12.3a.5.5 0 0 1-.17-.7ZM6.6 14.9l5.15 3a.5.5 0 0 0 .5 0l5.15-3a.4.4 0 0 1 .52.6l-5.52 6.3a.53.53 0 0 1-.8 0L6.08 15.5a.4.4 0 0 1 .52-.6Z"
  />
);

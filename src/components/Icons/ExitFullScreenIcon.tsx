/*
 * Draws two arrows that point at the centre, in white unless the caller passes a colour.
 */
import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const ExitFullScreenIcon = ({ color = Colors.white, ...props }: IconProps) => (
  <Icon
    {...props}
    color={color}
    lines="M13.5 4.5v6h6M13.5 10.5 20 4M10.5 19.5v-6h-6M10.5 13.5 4 20"
  />
);

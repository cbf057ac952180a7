import { Icon, type IconProps } from './Icon';

export const TickIcon = ({ size = 18, ...props }: IconProps) => (
  <Icon {...props} size={size} viewBox="0 0 18 18" lines="M4 9.5 7.5 13 14 6" />
);

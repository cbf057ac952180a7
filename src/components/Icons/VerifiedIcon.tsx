import { Icon, type IconProps } from './Icon';

export const VerifiedIcon = ({ size = 18, ...props }: IconProps) => (
  <Icon
    {...props}
    size={size}
    lines="M15.02 4.7A4.2 4.2 0 0 1 19.3 8.98A4.2 4.2 0 0 1 19.3 15.02A4.2 4.2 0 0 1 15.02 19.3A4.2 4.2 0 0 1 8.98 19.3A4.2 4.2 0 0 1 4.7 15.02A4.2 4.2 0 0 1 4.7 8.98A4.2 4.2 0 0 1 8.98 4.7A4.2 4.2 0 0 1 15.02 4.7ZM8.6 12.3l2.4 2.4 4.5-4.6"
  />
);

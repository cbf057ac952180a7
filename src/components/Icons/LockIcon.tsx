import { Icon, type IconProps } from './Icon';

export const LockIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M8 10.5H16a3 3 0 0 1 3 3V17.5a3 3 0 0 1-3 3H8a3 3 0 0 1-3-3V13.5a3 3 0 0 1 3-3ZM8 10.5V7a4 4 0 0 1 8 0v3.5M12 14.5v2"
  />
);

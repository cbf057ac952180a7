import { Icon, type IconProps } from './Icon';

export const StatusInfoIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M14 3.5H8a3 3 0 0 0-3 3v11a3 3 0 0 0 3 3h8a3 3 0 0 0 3-3v-9ZM12 12.5v4M12 9v.01"
  />
);

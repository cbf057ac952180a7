import { Icon, type IconProps } from './Icon';

export const NotificationsIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M6 10a6 6 0 0 1 12 0c0 4 1 5.6 2 7H4c1-1.4 2-3 2-7ZM10 20.6c1.2.6 2.8.6 4 0"
  />
);

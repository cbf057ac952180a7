import { Icon, type IconProps } from './Icon';

export const ProfileSettingsIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM9.2 9.8a2.8 2.8 0 1 0 5.6 0a2.8 2.8 0 1 0-5.6 0ZM6.3 18.6c1-2.6 3.1-3.8 5.7-3.8s4.7 1.2 5.7 3.8"
  />
);

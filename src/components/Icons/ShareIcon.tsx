import { Icon, type IconProps } from './Icon';

export const ShareIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M4 12a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0ZM14.5 6a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0ZM14.5 18a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0ZM8.7 10.8l6.1-3.5M8.7 13.2l6.1 3.5"
  />
);

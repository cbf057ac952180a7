import { Icon, type IconProps } from './Icon';

export const LinkIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M9.5 7.5h-2a4.5 4.5 0 0 0 0 9h2M14.5 7.5h2a4.5 4.5 0 0 1 0 9h-2M8.5 12h7"
  />
);

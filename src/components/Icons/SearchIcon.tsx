import { Icon, type IconProps } from './Icon';

export const SearchIcon = ({ size = 20, ...props }: IconProps) => (
  <Icon
    {...props}
    size={size}
    lines="M4 10.5a6.5 6.5 0 1 0 13 0a6.5 6.5 0 1 0-13 0ZM15.5 15.5 20 20"
  />
);

import { Icon, type IconProps } from './Icon';

export const MoneyIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M6 6H18a3 3 0 0 1 3 3V15a3 3 0 0 1-3 3H6a3 3 0 0 1-3-3V9a3 3 0 0 1 3-3ZM9.5 12a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0ZM6.5 12v.01M17.5 12v.01"
  />
);

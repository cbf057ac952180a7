import { Icon, type IconProps } from './Icon';

export const FiltersIcon = (props: IconProps) => (
  <Icon {...props} lines="M4 7h16M7 12h10M10 17h4" />
);

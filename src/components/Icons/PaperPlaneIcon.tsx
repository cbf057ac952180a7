import { Icon, type IconProps } from './Icon';

export const PaperPlaneIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M19.23 3.48A1 1 0 0 1 20.52 4.77L15.19 18.9A1 1 0 0 1 13.37 19.01L10.5 13.5A.01 .01 0 0 0 10.5 13.5L4.99 10.63A1 1 0 0 1 5.1 8.81ZM10.5 13.5l4-4"
  />
);

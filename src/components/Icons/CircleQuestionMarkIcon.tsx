import { Icon, type IconProps } from './Icon';

export const CircleQuestionMarkIcon = (props: IconProps) => (
  <Icon
    {...props}
    lines="M3 12a9 9 0 1 0 18 0a9 9 0 1 0-18 0ZM9.5 9.8a2.5 2.5 0 1 1 3.9 2.1c-.9.6-1.4 1-1.4 1.9M12 16.8v.01"
  />
);

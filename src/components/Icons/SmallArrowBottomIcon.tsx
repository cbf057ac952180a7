import { Icon, type IconProps } from './Icon';

export const SmallArrowBottomIcon = (props: IconProps) => <Icon {...props} lines="M6 9l6 6 6-6" />;

import { Icon, type IconProps } from './Icon';

export const SmallArrowLeftIcon = (props: IconProps) => <Icon {...props} lines="M15 5l-7 7 7 7" />;

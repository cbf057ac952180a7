import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';

export const PortfolioIcon = ({ color = Colors.white, ...props }: IconProps) => (
  <Icon
    {...props}
    color={color}
    lines="M10 4.8A8.2 8.2 0 1 0 19.2 14H10ZM14.5 3.2a8.3 8.3 0 0 1 6.3 6.3h-6.3Z"
  />
);

import { Colors } from '@/theme/theme';
import { Icon } from './Icon';
import type { TabIconProps } from './TabIcon';

const KEY = 'M2.5 14.8a4.7 4.7 0 1 0 9.4 0a4.7 4.7 0 1 0-9.4 0ZM10.6 11.4 19.5 2.5M15.5 6.5l3 3';

/** Like a `TabIcon`, this icon leaves space for the line of the open tab when it is in the tab bar. */
export const KeyIcon = ({ isActive, size = 30, color = Colors.white, ...props }: TabIconProps) => (
  <Icon
    {...props}
    size={size}
    color={color}
    viewBox={isActive === undefined ? '0 0 22 22' : '0 0 22 34'}
    lines={isActive ? `${KEY}M2 32h20` : KEY}
  />
);

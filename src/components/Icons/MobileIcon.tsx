import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const MobileIcon = () => (
  <Icon
    width={14}
    height={22}
    viewBox="0 0 14 22"
    color={Colors.white}
    solid="M3 0h8a3 3 0 0 1 3 3v16a3 3 0 0 1-3 3H3a3 3 0 0 1-3-3V3a3 3 0 0 1 3-3ZM3 2a1 1 0 0 0-1 1v13h10V3a1 1 0 0 0-1-1ZM5.5 18a1 1 0 0 0 0 2h3a1 1 0 0 0 0-2Z"
  />
);

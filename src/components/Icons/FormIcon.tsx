import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const FormIcon = () => (
  <Icon
    color={Colors.white}
    lines="M11 4H7a3 3 0 0 0-3 3v10a3 3 0 0 0 3 3h10a3 3 0 0 0 3-3v-4M9.5 14.5l.7-3.2 7.7-7.7a1.77 1.77 0 0 1 2.5 2.5l-7.7 7.7Z"
  />
);

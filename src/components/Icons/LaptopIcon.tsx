import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

export const LaptopIcon = () => (
  <Icon
    color={Colors.white}
    solid="M6 4h12a3 3 0 0 1 3 3v9H3V7a3 3 0 0 1 3-3ZM6 6a1 1 0 0 0-1 1v7h14V7a1 1 0 0 0-1-1ZM2 18h20a1 1 0 0 1 0 2H2a1 1 0 0 1 0-2Z"
  />
);

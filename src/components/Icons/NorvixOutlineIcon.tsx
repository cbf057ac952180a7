import { Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

// The even-odd rule leaves a gap where two loops cross, so that they look interlaced.
const ORBITS =
  'M4.5 4.5A10.6 6 45 1 0 19.5 19.5A10.6 6 45 1 0 4.5 4.5ZM5.64 5.64A9 4.4 45 1 0 18.36 18.36A9 4.4 45 1 0 5.64 5.64ZM4.5 19.5A10.6 6 -45 1 0 19.5 4.5A10.6 6 -45 1 0 4.5 19.5ZM5.64 18.36A9 4.4 -45 1 0 18.36 5.64A9 4.4 -45 1 0 5.64 18.36ZM9.8 12a2.2 2.2 0 1 0 4.4 0a2.2 2.2 0 1 0-4.4 0Z';

export const NorvixOutlineIcon = () => (
  <Icon>
    <Path d={ORBITS} fill={Colors.black} stroke="none" fillRule="evenodd" clipRule="evenodd" />
  </Icon>
);

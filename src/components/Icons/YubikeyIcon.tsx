import { G, Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

// The path contains the plug, then the body with its round sensor and the hole for a key ring.
const SECURITY_KEY =
  'M9.5 1h5a.8.8 0 0 1 .8.8V6H8.7V1.8A.8.8 0 0 1 9.5 1ZM7.5 7.2h9a1.5 1.5 0 0 1 1.5 1.5V20a3 3 0 0 1-3 3H9a3 3 0 0 1-3-3V8.7a1.5 1.5 0 0 1 1.5-1.5ZM8.5 13a3.5 3.5 0 1 0 7 0a3.5 3.5 0 1 0-7 0ZM9.9 13a2.1 2.1 0 1 1 4.2 0a2.1 2.1 0 1 1-4.2 0ZM10.7 19.6a1.3 1.3 0 1 0 2.6 0a1.3 1.3 0 1 0-2.6 0Z';

export const YubikeyIcon = () => (
  <Icon>
    <G transform="rotate(45 12 12)">
      <Path d={SECURITY_KEY} fill={Colors.white} stroke="none" />
    </G>
  </Icon>
);

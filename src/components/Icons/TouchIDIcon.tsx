import { Colors } from '@/theme/theme';
import { Icon } from './Icon';

const RIDGES =
  'M3.15 14V11a8.85 8.85 0 0 1 17.7 0V15.5a.55.55 0 0 1-1.1 0V11a7.75 7.75 0 0 0-15.5 0V14a.55.55 0 0 1-1.1 0Z' +
  'M5.55 18V11a6.45 6.45 0 0 1 12.9 0V18.5a.55.55 0 0 1-1.1 0V11a5.35 5.35 0 0 0-10.7 0V18a.55.55 0 0 1-1.1 0Z' +
  'M7.95 20.3V11a4.05 4.05 0 0 1 8.1 0V20a.55.55 0 0 1-1.1 0V11a2.95 2.95 0 0 0-5.9 0V20.3a.55.55 0 0 1-1.1 0Z' +
  'M11.45 11a.55.55 0 0 1 1.1 0v10.2a.55.55 0 0 1-1.1 0Z';

export const TouchIDIcon = () => (
  <Icon color={Colors.white} strokeWidth={0.3} solid={RIDGES} lines={RIDGES} />
);

/*
 * Draws a logo of fixed size and colours, where callers can set only `style`. The small letters of
 * `MADE_BY` are stroked along the top, and the frame and name are filled at 30% opacity below
 * them. SVG applies the scale before the translation, so the offsets are in units of the view box.
 */
import { G, Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { CORBANTIX_FRAME, CORBANTIX_NAME } from './corbantix';
import { Icon, type IconProps } from './Icon';

const MADE_BY =
  'M18.5 5V1l2 2.6 2-2.6v4M25 5l1.9-4 1.9 4M25.7 3.7h2.4M31.3 1v4h1.2a2 2 0 0 0 0-4ZM40 1h-2.6v4H40M37.4 3h2.2M46 3h1.6a1 1 0 0 1 0 2H46V1h1.5a1 1 0 0 1 0 2M51 1l1.7 2.1L54.4 1M52.7 3.1V5';

/** The logo of the company behind the wallet. */
export const CorbantixIcon = ({ style }: Pick<IconProps, 'style'>) => (
  <Icon
    width={71}
    height={28}
    viewBox="0 0 71 28"
    color="#4F4F4F"
    strokeWidth={0.8}
    lines={MADE_BY}
    style={style}
  >
    <G
      transform="translate(-7.72 9.13) scale(0.7717)"
      fill={Colors.white}
      stroke="none"
      opacity={0.3}
    >
      <Path d={CORBANTIX_FRAME + CORBANTIX_NAME} />
    </G>
  </Icon>
);

/*
 * Draws a downward arrow and rotates it around the point 12, 12, so that -135 degrees makes it
 * point up and right.
 */
import { G, Path } from 'react-native-svg';
import { Icon, type IconProps } from './Icon';

/**
 * A direction that is not listed here counts as 0 degrees and points down.
 */
const degrees: Record<string, number> = { down: 0, up: 180, 'up-right': -135 };

interface Props extends IconProps {
  direction?: string;
}

export const ArrowIcon = ({ direction = 'down', ...props }: Props) => (
  <Icon {...props}>
    <G transform={`rotate(${degrees[direction] ?? 0} 12 12)`}>
      <Path d="M12 4v16M5.5 13.5 12 20l6.5-6.5" />
    </G>
  </Icon>
);

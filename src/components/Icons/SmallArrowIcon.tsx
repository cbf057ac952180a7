import { G, Path } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { CHEVRON } from './chevron';
import { Icon, type IconProps } from './Icon';

const degrees: Record<string, number> = { up: -90, left: 180, down: 90 };

interface Props extends IconProps {
  direction?: string;
}

export const SmallArrowIcon = ({ direction = 'right', color = Colors.black, ...props }: Props) => (
  <Icon {...props} viewBox="0 0 16 16">
    <G transform={`rotate(${degrees[direction] ?? 0} 8 8)`}>
      <Path d={CHEVRON} fill={color} stroke="none" />
    </G>
  </Icon>
);

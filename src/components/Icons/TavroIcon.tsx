import { useId } from 'react';
import { Circle, Defs, LinearGradient, Path, Rect, Stop } from 'react-native-svg';
import { Colors } from '@/theme/theme';
import { Icon, type IconProps } from './Icon';
import { TAVRO_GRADIENT_LINE, TAVRO_GRADIENT_STOPS, TAVRO_LETTER } from './tavro';

export function TavroIcon({ size = 40 }: Pick<IconProps, 'size'>) {
  const id = useId();
  return (
    <Icon size={size} viewBox="0 0 40 40" color="none">
      <Defs>
        <LinearGradient id={id} gradientUnits="userSpaceOnUse" {...TAVRO_GRADIENT_LINE}>
          {TAVRO_GRADIENT_STOPS.map((stop) => (
            <Stop key={stop.offset} {...stop} />
          ))}
        </LinearGradient>
      </Defs>
      <Circle cx={20} cy={20} r={20} fill={`url(#${id})`} />
      <Path d={TAVRO_LETTER} fill={Colors.white} />
      <Rect x={24.5} y={25} width={5} height={5} rx={1} fill={Colors.white} />
    </Icon>
  );
}

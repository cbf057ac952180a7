import { type StyleProp, View, type ViewStyle } from 'react-native';
import { ClipPath, Defs, G, Path, RadialGradient, Stop, Svg } from 'react-native-svg';
import { EMBLEM } from '@/components/Icons/emblem';
import { Colors } from '@/theme/theme';
import { SweepingLight } from './SweepingLight';

interface Props {
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The grey emblem, with a light that sweeps across it and back as long as it is shown. */
export function LogoAnimation({ style, testID }: Props) {
  return (
    <View style={[{ aspectRatio: 1 }, style]} testID={testID}>
      <Svg width="100%" height="100%" viewBox="-2 -14 65 65">
        <Defs>
          <ClipPath id="emblem">
            <Path d={EMBLEM} />
          </ClipPath>
          <RadialGradient id="light">
            <Stop offset={0} stopColor={Colors.white} />
            <Stop offset={0.35} stopColor={Colors.white} stopOpacity={0.8} />
            <Stop offset={1} stopColor={Colors.white} stopOpacity={0} />
          </RadialGradient>
        </Defs>
        <Path d={EMBLEM} fill={Colors.gray52} />
        <G clipPath="url(#emblem)">
          <SweepingLight fill="url(#light)" radius={50} to={{ x: 60, y: 42 }} duration={1000} />
        </G>
      </Svg>
    </View>
  );
}

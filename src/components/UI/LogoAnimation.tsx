import { useEffect } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import Animated, {
  Easing,
  useAnimatedProps,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { Circle, ClipPath, Defs, G, Path, RadialGradient, Stop, Svg } from 'react-native-svg';
import { EMBLEM } from '@/components/Icons/emblem';
import { Colors } from '@/types/theme';

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

interface Props {
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The emblem in grey, with a light that sweeps across it and back for as long as it is shown. */
export function LogoAnimation({ style, testID }: Props) {
  const way = useSharedValue(0);
  useEffect(() => {
    const across = { duration: 1000, easing: Easing.inOut(Easing.exp) };
    way.set(withRepeat(withTiming(1, across), -1, true));
  }, [way]);
  const light = useAnimatedProps(() => ({ cx: 60 * way.get(), cy: 1 + 41 * way.get() }));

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
          <AnimatedCircle r={50} fill="url(#light)" animatedProps={light} />
        </G>
      </Svg>
    </View>
  );
}

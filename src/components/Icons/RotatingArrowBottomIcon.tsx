import { useEffect } from 'react';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { Colors } from '@/types/theme';
import type { IconProps } from './Icon';
import { SmallArrowBottomIcon } from './SmallArrowBottomIcon';

interface Props extends Pick<IconProps, 'color'> {
  shouldRotate?: boolean;
}

export function RotatingArrowBottomIcon({ color = Colors.white, shouldRotate }: Props) {
  const turned = useSharedValue(0);
  useEffect(() => {
    turned.set(withTiming(shouldRotate ? 1 : 0, { duration: 200 }));
  }, [turned, shouldRotate]);
  const turn = useAnimatedStyle(() => ({ transform: [{ rotate: `${turned.get() * 180}deg` }] }));

  return (
    <Animated.View style={turn} testID="rotating-arrow-bottom-icon">
      <SmallArrowBottomIcon size={23} color={color} />
    </Animated.View>
  );
}

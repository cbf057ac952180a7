import { Animated } from 'react-native';
import { useTiming } from '@/hooks/useTiming';
import { Colors } from '@/theme/theme';
import type { IconProps } from './Icon';
import { SmallArrowBottomIcon } from './SmallArrowBottomIcon';

interface Props extends Pick<IconProps, 'color'> {
  shouldRotate?: boolean;
}

export function RotatingArrowBottomIcon({ color = Colors.white, shouldRotate }: Props) {
  const turned = useTiming(shouldRotate ? 1 : 0, { duration: 200 });
  const rotate = turned.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '180deg'] });

  return (
    <Animated.View style={{ transform: [{ rotate }] }} testID="rotating-arrow-bottom-icon">
      <SmallArrowBottomIcon size={23} color={color} />
    </Animated.View>
  );
}

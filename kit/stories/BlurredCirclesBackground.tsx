/*
 * Renders the blurred circles, flipped horizontally, inside a black box 100 high that clips
 * whatever reaches past its edges.
 */
import { View } from 'react-native';
import { BlurredCirclesBackground } from '@/components/UI/BlurredCirclesBackground';
import { Colors } from '@/theme/theme';

const header = { height: 100, overflow: 'hidden', backgroundColor: Colors.black } as const;

export const ScreenHeader = () => (
  <View style={header}>
    <BlurredCirclesBackground horizontalFlipped height={64} blurAmount={25} offset={3} />
  </View>
);

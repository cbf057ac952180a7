import { memo } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { W_HEIGHT } from '@/platform/layout/constants';
import { layoutHelper } from '@/platform/layout/layoutHelper';
import { inBrowser } from '@/platform/target';

interface Props {
  horizontalFlipped?: boolean;
  height?: number;
  blurAmount?: number;
  /** A circle extends beyond the side by its diameter divided by this number. */
  offset?: number;
}

/**
 * Two faint, blurred white circles in opposite corners, behind the content of the container. The blur
 * is a gradient, since a real blur filter would slow down every frame.
 */
export const BlurredCirclesBackground = memo(function BlurredCirclesBackground({
  horizontalFlipped = false,
  height = W_HEIGHT,
  blurAmount = 65,
  offset = 2,
}: Props) {
  const radius = height / 4;
  const blur = layoutHelper.isIPad() ? blurAmount * 3 : blurAmount;
  const reach = radius + blur * 2.5;
  /** The position at which the disc touches an edge, and only its blur extends beyond. */
  const edge = radius - reach;
  const top: ViewStyle = {
    top: edge,
    [horizontalFlipped ? 'left' : 'right']: edge - (radius * 2) / offset,
  };
  const bottom: ViewStyle = {
    bottom: edge,
    [horizontalFlipped ? 'right' : 'left']: edge - (radius * 2) / offset,
  };

  return (
    <View style={[styles.backdrop, { height }]} aria-hidden>
      <Glow radius={radius} blur={blur} reach={reach} style={top} />
      <Glow radius={radius} blur={blur} reach={reach} style={bottom} />
    </View>
  );
});

interface GlowProps {
  radius: number;
  blur: number;
  /** The distance from the centre at which the blur ends. */
  reach: number;
  style: ViewStyle;
}

/** React Native has the CSS property, but not yet under its final name. */
const backgroundImage = inBrowser ? 'backgroundImage' : 'experimental_backgroundImage';
const steps = Array.from({ length: 13 }, (_, index) => index / 12);

function Glow({ radius, blur, reach, style }: GlowProps) {
  // This approximates a disc after a Gaussian blur: a small one is fainter, and the edge is soft.
  const centreOpacity = 0.2 * (1 - Math.exp(-(radius ** 2) / (2 * blur ** 2)));
  const opacityAtDistance = (distance: number) =>
    centreOpacity / (1 + Math.exp((1.7 * (distance - radius)) / blur));
  const opacityAt = (step: number) => (step === 1 ? 0 : opacityAtDistance(step * reach));
  // An SVG would be drawn into a bitmap of its size, which is 17 MB for a whole page.
  const stops = steps.map((step) => `rgba(255, 255, 255, ${opacityAt(step)}) ${step * 100}%`);
  const disc = {
    width: reach * 2,
    height: reach * 2,
    [backgroundImage]: `radial-gradient(closest-side, ${stops.join()})`,
  };
  return <View style={[styles.glow, style, disc]} />;
}

const styles = StyleSheet.create({
  backdrop: {
    position: 'absolute',
    top: 0,
    width: '100%',
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  glow: { position: 'absolute' },
});

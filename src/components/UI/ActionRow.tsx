import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';
import { fadedStyle } from './tabs/fadedStyle';
import {
  HEADER_FADE_DISTANCES,
  HEADER_FADE_OPACITIES,
  useHeaderInterpolation,
} from './tabs/useHeaderInterpolation';

interface Props {
  /** The distance by which the header moves up until it is collapsed. */
  collapseDistance: number;
  children: ReactNode;
}

const useActionsButtonsAnimatedMeasurements = (collapseDistance: number) => ({
  opacityValue: useHeaderInterpolation(HEADER_FADE_DISTANCES, HEADER_FADE_OPACITIES),
  scaleValue: useHeaderInterpolation([0, collapseDistance], [1, 0.1]),
});

/** The row of `ActionButton`s below a balance, which fades and shrinks while the header collapses. */
export function ActionRow({ collapseDistance, children }: Props) {
  const { opacityValue, scaleValue } = useActionsButtonsAnimatedMeasurements(collapseDistance);
  const shrinking = useAnimatedStyle(() => ({
    ...fadedStyle(opacityValue.get()),
    transform: [{ scale: scaleValue.get() }],
  }));
  return (
    <Animated.View style={[styles.row, shrinking]} testID="ActionsButtons">
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', justifyContent: 'center' } });

import { useSafeAreaInsets } from 'react-native-safe-area-context';
import {
  HEADER_FADE_DISTANCES,
  HEADER_FADE_OPACITIES,
  useHeaderInterpolation,
} from '@/components/UI/tabs/useHeaderInterpolation';
import {
  HEADER_MIN_HEIGHT,
  WALLET_HEADER_MOVE_DISTANCE,
  WALLET_HEADER_PADDING_TOP,
  WALLET_LOADER_MOVE_DISTANCE,
  WALLET_MAX_SCROLL_DISTANCE,
} from '@/platform/layout/constants';
import { FontSize } from '@/theme/theme';

// These hooks return how the parts of the wallet's header move and shrink while it collapses. Each
// value follows the distance by which the header has moved up.

const SCROLL_RANGE = [0, WALLET_MAX_SCROLL_DISTANCE];
const SCROLL_HALVES = [0, WALLET_MAX_SCROLL_DISTANCE / 2, WALLET_MAX_SCROLL_DISTANCE];

export const useHeaderAnimatedMeasurements = () => ({
  transYValue: useHeaderInterpolation(SCROLL_RANGE, [0, WALLET_HEADER_MOVE_DISTANCE]),
  scaleValue: useHeaderInterpolation(SCROLL_RANGE, [1, 0.7]),
  titleOpacityValue: useHeaderInterpolation(HEADER_FADE_DISTANCES, HEADER_FADE_OPACITIES),
  titleFontSizeValue: useHeaderInterpolation(SCROLL_HALVES, [
    FontSize.regular,
    FontSize.extraTiny,
    0.1,
  ]),
  /** Keeps the refresh indicator at the same place on the screen. */
  loaderTransYValue: useHeaderInterpolation(SCROLL_RANGE, [
    WALLET_HEADER_PADDING_TOP,
    WALLET_LOADER_MOVE_DISTANCE,
  ]),
});

/** Animates the balance. Both parameters describe the text while the header is expanded. */
export function useBalanceAnimatedMeasurements(expandedFontSize: number, expandedCentreY: number) {
  const { top } = useSafeAreaInsets();
  const collapsedCentreY = (HEADER_MIN_HEIGHT + top) / 2;
  return {
    fontSizeValue: useHeaderInterpolation(SCROLL_HALVES, [
      expandedFontSize,
      FontSize.extraLarge,
      FontSize.medium,
    ]),
    transYValue: useHeaderInterpolation(SCROLL_RANGE, [
      0,
      WALLET_MAX_SCROLL_DISTANCE + collapsedCentreY - expandedCentreY,
    ]),
  };
}

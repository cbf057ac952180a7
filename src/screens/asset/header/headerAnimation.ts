import {
  HEADER_FADE_DISTANCES,
  HEADER_FADE_OPACITIES,
  useHeaderInterpolation,
} from '@/components/UI/tabs/useHeaderInterpolation';
import {
  TRANSFERS_HEADER_SCROLL_DISTANCE,
  WALLET_HEADER_MOVE_DISTANCE,
} from '@/platform/layout/constants';
import { FontSize } from '@/theme/theme';

// These hooks return how the parts of the asset's header move, shrink and fade while it collapses.

const SCROLL_RANGE = [0, TRANSFERS_HEADER_SCROLL_DISTANCE];
const SCROLL_HALVES = [0, TRANSFERS_HEADER_SCROLL_DISTANCE / 2, TRANSFERS_HEADER_SCROLL_DISTANCE];

export const useHeaderAnimatedMeasurements = () => ({
  transYValue: useHeaderInterpolation(SCROLL_RANGE, [0, WALLET_HEADER_MOVE_DISTANCE]),
});

/** Animates the two lines of the balance. */
export const useBalanceAnimatedMeasurements = (expandedFontSize: number) => ({
  fontSizeValue: useHeaderInterpolation(SCROLL_HALVES, [
    expandedFontSize,
    FontSize.extraLarge,
    FontSize.medium,
  ]),
  textOpacityValue: useHeaderInterpolation(HEADER_FADE_DISTANCES, [1, 0.3, 0]),
  secondaryBalanceOpacityValue: useHeaderInterpolation(
    HEADER_FADE_DISTANCES,
    HEADER_FADE_OPACITIES,
  ),
  secondaryBalanceFontSizeValue: useHeaderInterpolation(SCROLL_HALVES, [
    FontSize.regular,
    FontSize.extraTiny,
    0.1,
  ]),
});

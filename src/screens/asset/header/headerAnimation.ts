import { FADED, FADING, useFollowing } from '@/components/UI/tabs/useFollowing';
import {
  TRANSFERS_HEADER_SCROLL_DISTANCE,
  WALLET_HEADER_MOVE_DISTANCE,
} from '@/platform/layout/constants';
import { FontSize } from '@/theme/theme';

// These hooks return how the parts of the asset's header move, shrink and fade while it collapses.

const SCROLL_RANGE = [0, TRANSFERS_HEADER_SCROLL_DISTANCE];
const SCROLL_HALVES = [0, TRANSFERS_HEADER_SCROLL_DISTANCE / 2, TRANSFERS_HEADER_SCROLL_DISTANCE];

export const useHeaderAnimatedMeasurements = () => ({
  transYValue: useFollowing(SCROLL_RANGE, [0, WALLET_HEADER_MOVE_DISTANCE]),
});

/** Animates the two lines of the balance. `start` is the font size while the header is open. */
export const useBalanceAnimatedMeasurements = (start: number) => ({
  fontSizeValue: useFollowing(SCROLL_HALVES, [start, FontSize.extraLarge, FontSize.medium]),
  textOpacityValue: useFollowing(FADING, [1, 0.3, 0]),
  secondaryBalanceOpacityValue: useFollowing(FADING, FADED),
  secondaryBalanceFontSizeValue: useFollowing(SCROLL_HALVES, [
    FontSize.regular,
    FontSize.extraTiny,
    0.1,
  ]),
});

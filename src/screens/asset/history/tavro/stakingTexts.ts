/*
 * Turns the figures of a stake into display texts, where undefined tells the caller to leave a
 * line out.
 */
import type Big from 'big.js';
import { getSignificantDecimalPlaces } from '@/lib/numbers/decimalPlaces';
import { displayNumberAsAsset } from '@/lib/numbers/display';
import { displayNumberAsCurrency } from '@/lib/numbers/displayShort';
import { TOKEN_DECIMAL_PLACES } from '@/lib/numbers/values';
import { DATE_AND_TIME, time } from '@/lib/time';
import { TAVRO_SYMBOL } from '@/types/chains';
import type { TavroStakingInfo } from '../transferInfo';

/**
 * Zero is treated like an unknown amount, so a reward of nothing gets no text.
 */
function tavroText(amount?: Big): string | undefined {
  if (!amount?.gt(0)) return undefined;
  const places = getSignificantDecimalPlaces(amount, TOKEN_DECIMAL_PLACES);
  return displayNumberAsAsset(amount, TAVRO_SYMBOL, places, true);
}

/**
 * Takes milliseconds, and treats 0 as no date.
 */
const dateText = (date?: number) => (date ? time(date).format(DATE_AND_TIME) : undefined);

/**
 * Formats the figures of a stake for the history and the details sheet. Unknown figures are
 * undefined.
 */
export function stakingTexts(info: TavroStakingInfo, currency: string) {
  // The stake is checked only for presence. A `Big` of zero is truthy, so a zero stake does get a
  // text, unlike a zero reward. `toFixed()` without an argument neither rounds nor uses exponents.
  const { stakeAmt, tavroPriceAtRewardDate: price, totalRewardInCurrency: total } = info;
  return {
    stake: stakeAmt && `${stakeAmt.toFixed()} ${TAVRO_SYMBOL}`,
    start: dateText(info.startStakingDate),
    end: dateText(info.endStakingDate),
    price: price ? displayNumberAsCurrency(price, currency) : undefined,
    total: total?.gt(0) ? displayNumberAsCurrency(total, currency) : undefined,
    reward: tavroText(info.rewardAmt),
    potentialReward: tavroText(info.potentialReward),
  };
}

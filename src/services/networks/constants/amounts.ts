/** The decimals of NVX. */
export const AMOUNT_PRECISION = 4;

/** The largest amount that can be typed, in whole tokens. */
export const LIMIT_AMOUNT = '1000000000000000000';

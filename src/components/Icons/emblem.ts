/** The wallet's emblem, 61 units wide and 37 high: slender wings that arch over a small disc. */
export const EMBLEM =
  'M0 37C17 35.5 17.5 0 30.5 0S44 35.5 61 37C39 37 39.5 14 30.5 14S22 37 0 37Z' +
  'M30.5 25.6a5.7 5.7 0 1 1 0 11.4a5.7 5.7 0 1 1 0-11.4Z';

// The logo of the Tavro networks is a letter on a disc with a diameter of 40 units and this gradient.
export const TAVRO_GRADIENT_STOPS = [
  { offset: 0, stopColor: '#FC9237' },
  { offset: 0.48, stopColor: '#7013C5' },
  { offset: 1, stopColor: '#20BF55' },
];
export const TAVRO_GRADIENT_LINE = { x1: -1.68294, y1: 0.131317, x2: 40.1469, y2: 38.4605 };
export const TAVRO_LETTER =
  'M11.5 11h16a1 1 0 0 1 1 1v3a1 1 0 0 1-1 1H22v13a1 1 0 0 1-1 1h-3a1 1 0 0 1-1-1V16h-5.5a1 1 0 0 1-1-1v-3a1 1 0 0 1 1-1Z';

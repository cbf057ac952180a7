/** A filled chevron that points right, in a square of 16 units. */
export const CHEVRON =
  'M6.22 3.03l4.5 4.5a.67.67 0 0 1 0 .94l-4.5 4.5a.67.67 0 0 1-.94-.94L9.31 8 5.28 3.97a.67.67 0 0 1 .94-.94Z';

import type { BridgeCoin } from './bridgeCoin';

/**
 * Returns whether a key press in an amount field must be refused.
 *
 * @param key null if the value changed without a key press
 *
 * @param value the field's value after the key press
 */
export function isInputInvalid(
  key: string | null,
  value: unknown,
  { xtokenPrecision }: Pick<BridgeCoin, 'xtokenPrecision'>,
): boolean {
  if (key === null) return false;
  if (!/[\d.]/.test(key)) return true;

  const text = String(value);
  // A decimal point is accepted only once and only at the end, or if the value is still empty.
  if (key === '.' && text.indexOf('.') !== text.length - 1) return true;
  const [, fraction = ''] = text.split('.');
  return fraction.length > xtokenPrecision;
}

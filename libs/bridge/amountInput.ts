import type { BridgeCoin } from './bridgeCoin';

/**
 * Whether a pressed key must not change an amount field.
 *
 * @param key null when the value changed without a key
 * @param value the field's value with the key already applied
 */
export function isInputInvalid(
  key: string | null,
  value: unknown,
  { xtokenPrecision }: Pick<BridgeCoin, 'xtokenPrecision'>,
): boolean {
  if (key === null) return false;
  if (!/[\d.]/.test(key)) return true;

  const text = String(value);
  // A point may only end the text, and only once; an empty text takes it too.
  if (key === '.' && text.indexOf('.') !== text.length - 1) return true;
  const [, fraction = ''] = text.split('.');
  return fraction.length > xtokenPrecision;
}

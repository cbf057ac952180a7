export interface AssetAttribute {
  key: string;
  value: string | number;
}

const EXCLUDED_KEYS = new Set(['audio', 'desc', 'image', 'name', 'video', 'model', 'glbthumb']);
const MAX_SHORT_LENGTH = 10;
/** A creator may set any number of attributes, and all are rendered at once. */
const MAX_ATTRIBUTES = 200;

const isShort = ({ value }: AssetAttribute) =>
  typeof value === 'number' || value.length <= MAX_SHORT_LENGTH;

/** Returns an asset's numbers and strings, without its name, its description and its media. */
export function getNonMediaAssetAttributes(data: Record<string, unknown> = {}) {
  const attributes = Object.entries(data)
    .flatMap(([key, value]) => {
      const isPlain = typeof value === 'number' || typeof value === 'string';
      return isPlain && !EXCLUDED_KEYS.has(key) ? { key, value } : [];
    })
    .slice(0, MAX_ATTRIBUTES);
  return {
    shortAttributes: attributes.filter(isShort),
    longAttributes: attributes.filter((attribute) => !isShort(attribute)),
  };
}

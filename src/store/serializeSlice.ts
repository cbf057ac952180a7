import { BN } from '@libs/tavro-client/bn';

// A slice of the state becomes JSON and comes back as it was. Two kinds of values need care: big
// integers, and images. An image is a long string that stands in many rows (the same sender, the
// same account in three lists), and is written only once. In the place of either stands a string
// that begins with "~".

/** A string of this length is an image: names, memos and addresses are shorter. */
const MIN_IMAGE_LENGTH = 300;

export interface SavedSlice {
  value: unknown;
  /** The images. The name stands in what phones have saved. */
  pictures: string[];
}

export function serializeSlice(slice: unknown): SavedSlice {
  const images = new Map<string, number>();
  const value = mapLeaves(slice, (leaf) => {
    if (leaf instanceof BN) return `~n${leaf}`;
    if (typeof leaf !== 'string') return leaf;
    if (leaf.length < MIN_IMAGE_LENGTH) return leaf.startsWith('~') ? `~${leaf}` : leaf;
    if (!images.has(leaf)) images.set(leaf, images.size);
    return `~p${images.get(leaf)}`;
  });
  return { value, pictures: [...images.keys()] };
}

/** Images that were left out come back as empty strings. */
export function deserializeSlice({ value, pictures }: SavedSlice): unknown {
  return mapLeaves(value, (leaf) => {
    if (typeof leaf !== 'string' || !leaf.startsWith('~')) return leaf;
    const rest = leaf.slice(2);
    if (leaf.startsWith('~n')) return new BN(rest);
    if (leaf.startsWith('~p')) return pictures[Number(rest)] ?? '';
    return leaf.slice(1);
  });
}

function mapLeaves(value: unknown, change: (leaf: unknown) => unknown): unknown {
  if (Array.isArray(value)) return value.map((entry) => mapLeaves(entry, change));
  if (typeof value !== 'object' || value === null || value instanceof BN) return change(value);
  // Object.entries would take several frames for thousands of validators.
  const copy: Record<string, unknown> = { ...value };
  for (const name in copy) copy[name] = mapLeaves(copy[name], change);
  return copy;
}

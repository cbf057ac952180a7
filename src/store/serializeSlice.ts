import { BN } from '@libs/tavro-client/bn';

// Converts a slice of the state to a value for JSON, and back. JSON has no big integers, so the big
// integer 5 is saved as "~n5". An image is a long string that can be in many rows, for example in all
// payments of one sender. So it is saved only once, in a list, and each row has its index there, such as
// "~p0". All other strings that begin with "~" are saved with a second "~".

/** Strings of at least this length are images: names, memos and addresses are shorter. */
const MIN_IMAGE_LENGTH = 300;

export interface SavedSlice {
  value: unknown;
  /** The images. This name is in the saved state of existing users. */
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

/** Returns the slice. If its images were not saved, it has empty strings in their place. */
export function deserializeSlice({ value, pictures }: SavedSlice): unknown {
  return mapLeaves(value, (leaf) => {
    if (typeof leaf !== 'string' || !leaf.startsWith('~')) return leaf;
    const rest = leaf.slice(2);
    if (leaf.startsWith('~n')) return new BN(rest);
    if (leaf.startsWith('~p')) return pictures[Number(rest)] ?? '';
    return leaf.slice(1);
  });
}

/** The app's own values have fewer levels. What lies deeper is left out, because it could exceed the stack. */
const MAX_LEVELS = 30;

function mapLeaves(value: unknown, change: (leaf: unknown) => unknown, level = 1): unknown {
  if (level > MAX_LEVELS) return undefined;
  if (Array.isArray(value)) return value.map((entry) => mapLeaves(entry, change, level + 1));
  if (typeof value !== 'object' || value === null || value instanceof BN) return change(value);
  // With thousands of validators, Object.entries would block the screen for several frames.
  const copy: Record<string, unknown> = { ...value };
  for (const name in copy) copy[name] = mapLeaves(copy[name], change, level + 1);
  return copy;
}

import { BN } from '@libs/tavro-client/bn';

// How a slice of the state becomes JSON and comes back as it was. Two kinds of values need care:
// whole numbers of any size, and pictures. A picture is a long text that stands in many rows (the
// same sender, the same account in three lists); it is written once. Both leave a mark in their
// place, a text with "~" before it.

/** Longer than any name, memo or address. */
const PICTURE_LENGTH = 300;

export interface SavedSlice {
  value: unknown;
  pictures: string[];
}

export function serializeSlice(slice: unknown): SavedSlice {
  const pictures = new Map<string, number>();
  const value = mapLeaves(slice, (leaf) => {
    if (leaf instanceof BN) return `~n${leaf}`;
    if (typeof leaf !== 'string') return leaf;
    if (leaf.length < PICTURE_LENGTH) return leaf.startsWith('~') ? `~${leaf}` : leaf;
    if (!pictures.has(leaf)) pictures.set(leaf, pictures.size);
    return `~p${pictures.get(leaf)}`;
  });
  return { value, pictures: [...pictures.keys()] };
}

/** Pictures that were left out come back as empty texts. */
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
  // Not through its entries, which takes several frames for thousands of validators.
  const copy: Record<string, unknown> = { ...value };
  for (const name in copy) copy[name] = mapLeaves(copy[name], change);
  return copy;
}

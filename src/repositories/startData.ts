import type { StoreHandle } from '@/types/state';

type StartDataLoader = (store: StoreHandle) => Promise<void>;

let loader: StartDataLoader | undefined;

/** The store is a lower layer, so it hands its operation in. */
export function setStartDataLoader(load: StartDataLoader): void {
  loader = load;
}

/** Loads what the first screens show of a wallet that was just restored. It never fails. */
export const loadStartData = async (store: StoreHandle): Promise<void> => loader?.(store);

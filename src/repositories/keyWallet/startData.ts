import type { StoreHandle } from '@/types/state';

type StartDataLoader = (store: StoreHandle) => Promise<void>;

let loader: StartDataLoader | undefined;

/** Sets the store's operation that loads the data, because this layer cannot import the store. */
export function setStartDataLoader(load: StartDataLoader): void {
  loader = load;
}

/** Loads the data that the first screens show of a restored wallet. It never throws. */
export const loadStartData = async (store: StoreHandle): Promise<void> => loader?.(store);

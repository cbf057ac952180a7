import type { StoreHandle } from '@/types/state';

type StartDataLoader = (store: StoreHandle) => Promise<void>;

let loader: StartDataLoader | undefined;

/** Sets the operation of the store that `loadStartData` calls. This layer cannot import the store. */
export function setStartDataLoader(load: StartDataLoader): void {
  loader = load;
}

/** Loads the data of a restored wallet that the first screens show. The loader handles its errors. */
export const loadStartData = async (store: StoreHandle): Promise<void> => loader?.(store);

import type { StoreHandle } from '@/types/state';

type StartDataLoader = (store: StoreHandle) => Promise<void>;

let loader: StartDataLoader | undefined;

/** Sets the store's operation, because this layer is lower and cannot import the store. */
export function setStartDataLoader(load: StartDataLoader): void {
  loader = load;
}

/** Loads the data of a restored wallet for the first screens. It never throws. */
export const loadStartData = async (store: StoreHandle): Promise<void> => loader?.(store);

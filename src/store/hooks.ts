import { useDispatch as useAnyDispatch, useSelector as useAnySelector } from 'react-redux';
import type { RepositorySet } from '@/types/repositories';
import type { Persistor } from './persistence';
import type { AppDispatch, RootState } from './state';

export const useSelector = useAnySelector.withTypes<RootState>();
export const useDispatch = useAnyDispatch.withTypes<AppDispatch>();

interface Live {
  repositories: RepositorySet;
  persistor: Persistor;
}

let live: Live | undefined;

/** Every start, and every switch of the network, brings its own before the first screen. */
export function initCustomHooks(ofThisStart: Live): void {
  live = ofThisStart;
}

function started(): Live {
  if (!live) throw new Error('The start has not finished');
  return live;
}

/** The operations of the network's family, for screens that call them directly. */
export const useRepositories = (): RepositorySet => started().repositories;

/** For changes that must be on the device before anything goes on: await its `flush`. */
export const usePersistor = (): Persistor => started().persistor;

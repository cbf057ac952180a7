import { useDispatch as useAnyDispatch, useSelector as useAnySelector } from 'react-redux';
import type { RepositorySet } from '@/types/repositories';
import type { Persistor } from './persistence';
import type { AppDispatch, RootState } from './state';

export const useSelector = useAnySelector.withTypes<RootState>();
export const useDispatch = useAnyDispatch.withTypes<AppDispatch>();

interface StartContext {
  repositories: RepositorySet;
  persistor: Persistor;
}

let context: StartContext | undefined;

/** Has to be called at each start and each switch of the network, before the first screen. */
export function initCustomHooks(newContext: StartContext): void {
  context = newContext;
}

function getContext(): StartContext {
  if (!context) throw new Error('The start has not finished');
  return context;
}

/** Returns the repositories of the network's family, for screens that call them directly. */
export const useRepositories = (): RepositorySet => getContext().repositories;

/** Await its `flush` after changes that must be on the device before anything else happens. */
export const usePersistor = (): Persistor => getContext().persistor;

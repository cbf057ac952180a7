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

/** Must be called before the first screen, at each start and at each switch of the network. */
export function initCustomHooks(newContext: StartContext): void {
  context = newContext;
}

function getContext(): StartContext {
  if (!context) throw new Error('The start has not finished');
  return context;
}

/** Returns the repositories of the network's family, for screens that call them directly. */
export const useRepositories = (): RepositorySet => getContext().repositories;

/** Returns the persistor. Await its `flush` if a change must be saved before anything else happens. */
export const usePersistor = (): Persistor => getContext().persistor;

import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { getErrorMessage } from '@/lib/errors';
import { entriesThatFit } from '@/lib/storedJson';
import { MAX_ITEM_LENGTH } from '@/platform/device/storage';
import { appService } from '@/services/appService';
import { withoutEnteredKeys } from '@/services/web/enteredKey';
import type { ChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { createAction } from './createAction';
import {
  isEntryAttempts,
  loadEntryAttempts,
  saveEntryAttempts,
} from './entryAttempts/savedAttempts';
import type { EntryAttemptsState } from './entryAttempts/state';
import { initialState as initialPortfolio } from './portfolio/state';
import { chainAccount, SAVED_VERSION, savedShapes } from './savedShapes';
import { deserializeSlice, type SavedSlice, serializeSlice } from './serializeSlice';
import type { RootState } from './state';

/**
 * The slices that are saved, all in one storage item. The others start empty and are loaded again.
 */
export const rootPersistConfig = {
  key: EStoreKeys.PersistKey,
  whitelist: [
    'account',
    'sessions',
    'wcSessions',
    'settings',
    'assetsTransfers',
    'staking',
    'portfolio',
  ],
} as const;

type SavedName = (typeof rootPersistConfig.whitelist)[number];
type SavedState = Pick<RootState, SavedName>;
type RestoredState = SavedState & Pick<RootState, 'entryAttempts'>;

const { whitelist } = rootPersistConfig;
/** These slices contain the accounts and payments of one network, and are not restored on another one. */
const NETWORK_SLICES: readonly SavedName[] = ['account', 'assetsTransfers', 'staking'];
const ITEM_KEY = `persist:${rootPersistConfig.key}`;
/** One write saves all changes within this time. */
const SAVE_DELAY_MS = 200;
/**
 * A longer record of the account on the chain is not saved, but loaded again, and so is one with a wrong shape: if it
 * could not be restored, the user would be logged out.
 */
const MAX_CHAIN_LENGTH = 100_000;
/** Removes from some slices what must not be saved, above all secrets. */
const partToSave: { [Name in SavedName]?: (slice: RootState[Name]) => unknown } = {
  account: ({ currentAuth, allAuths, chain, ...rest }) => ({
    ...rest,
    chain:
      chainAccount(chain) && JSON.stringify(serializeSlice(chain)).length <= MAX_CHAIN_LENGTH
        ? chain
        : undefined,
    currentAuth: currentAuth && withoutEnteredKeys(currentAuth),
    allAuths: allAuths && entriesThatFit(allAuths.map(withoutEnteredKeys)),
  }),
  sessions: (sessions) =>
    Object.fromEntries(
      Object.entries(sessions).map(([actor, entry]) => [
        actor,
        { ...entry, requestKey: undefined },
      ]),
    ),
  portfolio: ({ filterState }) => ({ filterState }),
};

const toSavedSlice = <Name extends SavedName>(state: RootState, name: Name) =>
  serializeSlice(partToSave[name]?.(state[name]) ?? state[name]);

/** Returns a slice as JSON, first with and then without its images. */
function toJson({ value, pictures }: SavedSlice): string[] {
  const text = JSON.stringify(value);
  return [pictures, []].map((images) => `{"value":${text},"pictures":${JSON.stringify(images)}}`);
}

/**
 * Returns a function that builds the item. It serializes only slices that have changed since its last call.
 * Histories, images and what nodes and sites send can have any length. So a slice that no longer fits into
 * the item is saved without its images, or not at all. The first slices matter most.
 */
function createStateSerializer(): (state: RootState, network: ChainName) => string {
  const cache = new Map<SavedName, { slice: unknown; versions: string[] }>();
  const versionsOf = (state: RootState, name: SavedName): string[] => {
    const cached = cache.get(name);
    if (cached?.slice === state[name]) return cached.versions;
    const versions = toJson(toSavedSlice(state, name));
    cache.set(name, { slice: state[name], versions });
    return versions;
  };
  return (state, network) => {
    let item = `{"version":${SAVED_VERSION},"network":"${network}"`;
    for (const name of whitelist) {
      const room = MAX_ITEM_LENGTH - item.length - `,"${name}":}`.length;
      const json = versionsOf(state, name).find(({ length }) => length <= room);
      if (json) item += `,"${name}":${json}`;
    }
    return `${item}}`;
  };
}

interface SavedItem extends Partial<Record<SavedName, SavedSlice>> {
  version?: number;
  network?: ChainName;
  /** Only older versions have saved the count of wrong PINs here. */
  entryAttempts?: SavedSlice;
}

/**
 * Reads those slices of the item that can be restored on a network. The item can belong to another
 * network, if the app was closed in the middle of a switch. A slice with a wrong shape (`savedShapes`)
 * starts empty, but the others are restored: the accounts must not be lost.
 */
function readItem(item: string, state: SavedState, network: ChainName) {
  const saved: SavedItem = JSON.parse(item);
  const isOtherNetwork = saved.network !== undefined && saved.network !== network;
  const isSameVersion = (saved.version ?? 1) === SAVED_VERSION;
  const unusable: SavedName[] = [];
  let restored = state;
  for (const name of whitelist) {
    if (isOtherNetwork && NETWORK_SLICES.includes(name)) continue;
    if (saved[name] === undefined) continue;
    const slice = isSameVersion && readSlice(saved[name]);
    if (savedShapes[name](slice)) restored = { ...restored, [name]: slice };
    else unusable.push(name);
  }
  const portfolio = { ...initialPortfolio, ...restored.portfolio };
  // The texts of the saved language may not have been loaded this time.
  const { currentLanguage } = state.settings;
  const settings = { ...restored.settings, currentLanguage };
  const attempts = saved.entryAttempts && readSlice(saved.entryAttempts);
  return { slices: { ...restored, portfolio, settings }, unusable, attempts };
}

function readSlice(saved: SavedSlice): unknown {
  try {
    return deserializeSlice(saved);
  } catch {
    return undefined;
  }
}

/**
 * Copies the secret keys of link sessions (`requestKey`) to the secure store, if an older version has saved them in the
 * item. Otherwise the next save would delete them, and the linked sites would be lost. Returns whether the
 * item contained any.
 */
async function copyRequestKeys({ sessions }: SavedState): Promise<boolean> {
  const withKey = Object.entries(sessions).filter(([, { requestKey }]) => requestKey);
  if (withKey.length === 0) return false;
  const { requestKeyStore } = await import('@/repositories/linkSessions/channelStore');
  for (const [actor, { requestKey = '' }] of withKey) {
    await requestKeyStore()
      .setItem(actor, requestKey)
      .catch((error) => debug.error('A link session has lost its key', getErrorMessage(error)));
  }
  return true;
}

/** Saves the count of wrong PINs as an item of its own, before the state is saved without it. */
async function takeOverAttempts(saved: unknown): Promise<EntryAttemptsState> {
  const attempts = isEntryAttempts(saved) ? saved : {};
  await saveEntryAttempts(attempts).catch((error) =>
    debug.error('The count of wrong PINs was not saved', getErrorMessage(error)),
  );
  return attempts;
}

const restoreState = createAction<Partial<RestoredState>>('STORE/RESTORE');

/** Wraps a reducer so that the saved state can replace its own. */
export const restorable =
  <Dispatched extends { type: string }>(
    reducer: (state: RootState | undefined, action: Dispatched) => RootState,
  ) =>
  (state: RootState | undefined, action: Dispatched): RootState =>
    state && restoreState.match(action) ? { ...state, ...action.payload } : reducer(state, action);

export interface Persistor {
  /** Restores the saved state, and then saves every change. No screen opens before this has resolved. */
  persist(): Promise<void>;
  /**
   * Saves all changes immediately, and rejects if that fails. During a switch of networks, `network` is
   * the one to which the new state belongs.
   */
  flush(network?: ChainName): Promise<void>;
  /** Stops saving. After that, the store that replaces this one can restore the state. */
  stop(): Promise<void>;
}

export function persistStore(store: {
  getState(): RootState;
  dispatch(action: ReturnType<typeof restoreState>): unknown;
  subscribe(listener: () => void): unknown;
}): Persistor {
  const serializeState = createStateSerializer();
  let network = appService.chainName;
  let saved = store.getState();
  let restoring: Promise<void> | undefined;
  let writing = Promise.resolve();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isStopped = false;

  const hasChanged = () => whitelist.some((name) => store.getState()[name] !== saved[name]);

  async function write(): Promise<void> {
    if (!restoring || isStopped || !hasChanged()) return;
    const state = store.getState();
    await AsyncWrapperStorage.setItem(ITEM_KEY, serializeState(state, network));
    saved = state;
  }

  function cancelTimer(): void {
    clearTimeout(timer);
    timer = undefined;
  }

  /** Writes run one after the other, and each saves the state that is current when it begins. */
  function flush(newNetwork = network): Promise<void> {
    network = newNetwork;
    cancelTimer();
    writing = writing.catch(() => {}).then(write);
    return writing;
  }

  function saveSoon(): void {
    if (isStopped || timer !== undefined || !hasChanged()) return;
    const save = () =>
      flush().catch((error) => debug.error('The state was not saved', getErrorMessage(error)));
    timer = setTimeout(save, SAVE_DELAY_MS);
  }

  async function restore(): Promise<void> {
    const initial = store.getState();
    let hasCopiedKeys = false;
    let attemptsOfOldVersion: unknown;
    const item = await AsyncWrapperStorage.getItem(ITEM_KEY).catch((error) => {
      debug.error('The saved state cannot be read', getErrorMessage(error));
      return null;
    });
    if (item !== null) {
      try {
        const { slices, unusable, attempts } = readItem(item, store.getState(), network);
        attemptsOfOldVersion = attempts;
        store.dispatch(restoreState(slices));
        hasCopiedKeys = await copyRequestKeys(slices);
        if (unusable.length > 0) throw new Error(`Unusable slices: ${unusable}`);
      } catch (error) {
        debug.error('The saved state is broken', getErrorMessage(error));
        await keepBrokenItem(item);
      }
    }
    const entryAttempts =
      (await loadEntryAttempts()) ?? (await takeOverAttempts(attemptsOfOldVersion));
    store.dispatch(restoreState({ entryAttempts }));
    // The item still contains the keys that were copied. So the state counts as unsaved, and the next save
    // replaces the item.
    saved = hasCopiedKeys ? initial : store.getState();
    store.subscribe(saveSoon);
  }

  return {
    persist() {
      if (!restoring) {
        restoring = restore();
        writing = restoring;
      }
      return restoring;
    },
    flush,
    stop() {
      isStopped = true;
      cancelTimer();
      return writing.catch(() => {});
    },
  };
}

/** Removes the saved state, for the case that a new one could not be saved. */
export const discardSavedState = (): Promise<void> => AsyncWrapperStorage.removeItem(ITEM_KEY);

/** Saves a copy of a broken item for later analysis, since the next save replaces the item itself. */
const keepBrokenItem = (item: string): Promise<void> =>
  AsyncWrapperStorage.setItem(EStoreKeys.BrokenState, item).catch((error) =>
    debug.error('The broken state was not copied', getErrorMessage(error)),
  );

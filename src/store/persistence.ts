import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { getErrorMessage } from '@/lib/errors';
import { appService } from '@/services/appService';
import { withoutSessionKey } from '@/services/web/sessionKey';
import type { ChainName } from '@/types/chains';
import { EStoreKeys } from '@/types/storeKeys';
import { createAction } from './createAction';
import { initialState as initialPortfolio } from './portfolio/state';
import { SAVED_VERSION, savedShapes } from './savedShapes';
import { deserializeSlice, type SavedSlice, serializeSlice } from './serializeSlice';
import type { RootState } from './state';

/** The slices that outlive the run, in one item. All others start empty and are loaded anew. */
export const rootPersistConfig = {
  key: EStoreKeys.PersistKey,
  whitelist: [
    'account',
    'sessions',
    'wcSessions',
    'settings',
    'entryAttempts',
    'assetsTransfers',
    'staking',
    'portfolio',
  ],
} as const;

type SavedName = (typeof rootPersistConfig.whitelist)[number];
type SavedState = Pick<RootState, SavedName>;

const { whitelist } = rootPersistConfig;
/** On another network these would show the accounts and payments of the one they come from. */
const ofOneNetwork: readonly SavedName[] = ['account', 'assetsTransfers', 'staking'];
const ITEM = `persist:${rootPersistConfig.key}`;
const BROKEN_ITEM = `${ITEM}:broken`;
/** Changes often come in bursts. */
const SAVE_DELAY = 200;
/** Android can't read back an item of more than 2 MB, and a character may take 3 bytes. */
const LONGEST_ITEM = 600_000;

/** What of a slice is written, where that is not all of it. Secrets are not. */
const partToSave: { [Name in SavedName]?: (slice: RootState[Name]) => unknown } = {
  account: ({ currentAuth, allAuths, ...rest }) => ({
    ...rest,
    currentAuth: currentAuth && withoutSessionKey(currentAuth),
    allAuths: allAuths?.map(withoutSessionKey),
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

const savedSlice = <Name extends SavedName>(state: RootState, name: Name) =>
  serializeSlice(partToSave[name]?.(state[name]) ?? state[name]);

type SliceText = [name: SavedName, text: string];

const itemOf = (network: ChainName, slices: SliceText[]): string =>
  `{"version":${SAVED_VERSION},"network":"${network}",${slices.map(([name, text]) => `"${name}":${text}`).join()}}`;

/** Only slices that have changed since the last call are written out again. */
function createItemWriter(): (state: RootState, network: ChainName) => string {
  const texts = new Map<SavedName, { slice: unknown; text: string }>();
  const textOf = (state: RootState, name: SavedName): string => {
    const known = texts.get(name);
    if (known?.slice === state[name]) return known.text;
    const text = JSON.stringify(savedSlice(state, name));
    texts.set(name, { slice: state[name], text });
    return text;
  };
  return (state, network) => {
    const slices = whitelist.map((name): SliceText => [name, textOf(state, name)]);
    const item = itemOf(network, slices);
    if (item.length <= LONGEST_ITEM) return item;
    // Histories are what grows, and they are loaded anew whenever they are shown.
    const withoutHistories = slices.filter(([name]) => name !== 'assetsTransfers');
    const shorter = itemOf(network, withoutHistories);
    return shorter.length <= LONGEST_ITEM
      ? shorter
      : itemOf(
          network,
          withoutHistories.map(([name]) => [name, withoutPictures(state, name)]),
        );
  };
}

const withoutPictures = (state: RootState, name: SavedName): string =>
  JSON.stringify({ ...savedSlice(state, name), pictures: [] });

interface SavedItem extends Partial<Record<SavedName, SavedSlice>> {
  version?: number;
  network?: ChainName;
}

/**
 * The slices that the item holds for a network. They can be those of another one, when the app was
 * closed in the middle of a switch. One that does not have its shape (see `savedShapes`)
 * starts fresh; it must not take the accounts and the count of wrong PINs with it.
 */
function readItem(item: string, state: SavedState, network: ChainName) {
  const saved: SavedItem = JSON.parse(item);
  const isOfOther = saved.network !== undefined && saved.network !== network;
  const isOfThisVersion = (saved.version ?? 1) === SAVED_VERSION;
  const unusable: SavedName[] = [];
  let restored = state;
  for (const name of whitelist) {
    if (isOfOther && ofOneNetwork.includes(name)) continue;
    if (saved[name] === undefined) continue;
    // No update of the app gives wrong PINs back.
    const slice = (isOfThisVersion || name === 'entryAttempts') && readSlice(saved[name]);
    if (savedShapes[name](slice)) restored = { ...restored, [name]: slice };
    else unusable.push(name);
  }
  const portfolio = { ...initialPortfolio, ...restored.portfolio };
  return { slices: { ...restored, portfolio }, unusable };
}

function readSlice(saved: SavedSlice): unknown {
  try {
    return deserializeSlice(saved);
  } catch {
    return undefined;
  }
}

/**
 * An older version kept the secret keys of link channels in the item. None is written there again, so
 * their linked sites would be lost.
 */
async function moveRequestKeys({ sessions }: SavedState): Promise<boolean> {
  const kept = Object.entries(sessions).filter(([, { requestKey }]) => requestKey);
  if (kept.length === 0) return false;
  const { requestKeys } = await import('@/repositories/linkSessions/channelStore');
  for (const [actor, { requestKey = '' }] of kept) {
    await requestKeys()
      .setItem(actor, requestKey)
      .catch((error) => debug.error('A link channel has lost its key', getErrorMessage(error)));
  }
  return true;
}

const restoreState = createAction<SavedState>('STORE/RESTORE');

/** Lets the reducer's state be replaced by the saved one. */
export const restorable =
  <Dispatched extends { type: string }>(
    reducer: (state: RootState | undefined, action: Dispatched) => RootState,
  ) =>
  (state: RootState | undefined, action: Dispatched): RootState =>
    state && restoreState.match(action) ? { ...state, ...action.payload } : reducer(state, action);

export interface Persistor {
  /** Restores the saved state, and from then on saves every change. Screens wait for it. */
  persist(): Promise<void>;
  /**
   * What has changed until now is in the storage when this ends. Fails if it could not be written.
   * With `network`, the state was changed to be that network's.
   */
  flush(network?: ChainName): Promise<void>;
  /** Nothing is saved any more. A store that takes the place of this one can then restore. */
  stop(): Promise<void>;
}

export function persistStore(store: {
  getState(): RootState;
  dispatch(action: ReturnType<typeof restoreState>): unknown;
  subscribe(listener: () => void): unknown;
}): Persistor {
  const writeItem = createItemWriter();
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
    await AsyncWrapperStorage.setItem(ITEM, writeItem(state, network));
    saved = state;
  }

  function cancelTimer(): void {
    clearTimeout(timer);
    timer = undefined;
  }

  /** One write after the other, each with the state that is current when it begins. */
  function flush(ofNetwork = network): Promise<void> {
    network = ofNetwork;
    cancelTimer();
    writing = writing.catch(() => {}).then(write);
    return writing;
  }

  function saveSoon(): void {
    if (isStopped || timer !== undefined || !hasChanged()) return;
    const save = () =>
      flush().catch((error) => debug.error('The state was not saved', getErrorMessage(error)));
    timer = setTimeout(save, SAVE_DELAY);
  }

  async function restore(): Promise<void> {
    const initial = store.getState();
    let hasOldKeys = false;
    const item = await AsyncWrapperStorage.getItem(ITEM).catch((error) => {
      debug.error('The saved state cannot be read', getErrorMessage(error));
      return null;
    });
    if (item !== null) {
      try {
        const { slices, unusable } = readItem(item, store.getState(), network);
        store.dispatch(restoreState(slices));
        hasOldKeys = await moveRequestKeys(slices);
        if (unusable.length > 0) throw new Error(`It holds no ${unusable}`);
      } catch (error) {
        debug.error('The saved state is broken', getErrorMessage(error));
        await setAside(item);
      }
    }
    // The next save then replaces the item that holds the keys.
    saved = hasOldKeys ? initial : store.getState();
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

/** For a state that cannot be saved: all of the old one goes, but no wrong PIN is given back. */
export async function discardSavedState(state?: RootState): Promise<void> {
  if (!state?.entryAttempts.attemptsCount) return AsyncWrapperStorage.removeItem(ITEM);
  const item = { version: SAVED_VERSION, entryAttempts: savedSlice(state, 'entryAttempts') };
  await AsyncWrapperStorage.setItem(ITEM, JSON.stringify(item)).catch((error) =>
    debug.error('The old state stays', getErrorMessage(error)),
  );
}

/** The next save replaces the item. Somebody may still find out what it was. */
const setAside = (item: string): Promise<void> =>
  AsyncWrapperStorage.setItem(BROKEN_ITEM, item).catch((error) =>
    debug.error('The broken state was not set aside', getErrorMessage(error)),
  );

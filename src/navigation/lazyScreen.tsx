import { type ComponentType, useEffect, useLayoutEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { DelayedSpinner } from '@/components/UI/DelayedSpinner';
import { Colors } from '@/theme/theme';

/** The number of shown screens that wait for their code. */
let waitingScreens = 0;
const listeners = new Set<() => void>();

/** Resolves when all shown screens have loaded their code: the splash screen stays until then. */
export async function waitForShownScreens(): Promise<void> {
  while (waitingScreens > 0) {
    await new Promise<void>((resolve) => {
      listeners.add(resolve);
    });
  }
}

function notifyIfAllLoaded(): void {
  if (waitingScreens > 0) return;
  for (const listener of listeners) listener();
  listeners.clear();
}

interface ScreenCode<Props> {
  loaded?: ComponentType<Props>;
  load(): Promise<void>;
}

export type LazyScreen<Props> = ComponentType<Props> & {
  /** Loads the code in advance. */
  preload(): Promise<void>;
};

/** Creates a screen whose code is loaded when it is first needed. */
export function lazyScreen<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  Placeholder: ComponentType = LoadingPage,
): LazyScreen<Props> {
  const code: ScreenCode<Props> = {
    async load() {
      code.loaded ??= await load();
    },
  };
  return Object.assign(
    (props: Props) => <Loader code={code} screenProps={props} Placeholder={Placeholder} />,
    { preload: code.load },
  );
}

/**
 * Creates a sheet or card whose code is loaded when it is first needed. Until then nothing is
 * rendered.
 */
export const lazyOverlay = <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  lazyScreen(load, () => null);

interface LoaderProps<Props> {
  Placeholder: ComponentType;
  code: ScreenCode<Props>;
  screenProps: Props;
}

function Loader<Props extends object>({ code, screenProps, Placeholder }: LoaderProps<Props>) {
  const [failure, setFailure] = useState<unknown>();
  const [, setLoaded] = useState(code.loaded !== undefined);
  useEffect(() => {
    // This also renders the screen if a preload has finished since the first render.
    code.load().then(() => setLoaded(true), setFailure);
  }, [code]);
  if (failure) throw failure;
  const Loaded = code.loaded;
  return Loaded ? <Loaded {...screenProps} /> : <Placeholder />;
}

function LoadingPage() {
  useLayoutEffect(() => {
    waitingScreens += 1;
    return () => {
      waitingScreens -= 1;
      // The check runs later, because a screen inside this one may begin to wait at the same
      // moment.
      queueMicrotask(notifyIfAllLoaded);
    };
  }, []);
  return <DelayedSpinner color={Colors.gray} style={styles.spinner} />;
}

const styles = StyleSheet.create({
  spinner: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});

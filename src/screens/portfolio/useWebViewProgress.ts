import { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

const MIN_PROGRESS = 0.1;
/** The bar fills up completely only at the end of the load. */
const MAX_LOADING_PROGRESS = 0.8;
const BAR_HEIGHT = 3;
const starting = { duration: 800, easing: Easing.ease };
const ending = { duration: 400 };

/**
 * Animates the thin bar above a web view, which advances while the page loads, then fills and
 * disappears.
 */
export function useWebViewProgress() {
  const progress = useSharedValue(0);
  const height = useSharedValue(BAR_HEIGHT);

  return {
    barStyle: useAnimatedStyle(() => ({
      width: `${progress.get() * 100}%` as const,
      height: height.get(),
    })),
    handleLoadStart() {
      progress.set(0);
      height.set(withTiming(BAR_HEIGHT, ending));
      progress.set(withTiming(MAX_LOADING_PROGRESS, starting));
    },
    handleLoadProgress(event: { progress: number }) {
      const shown = Math.max(MIN_PROGRESS, event.progress);
      if (shown < MAX_LOADING_PROGRESS) progress.set(shown);
    },
    handleLoadEnd() {
      progress.set(withTiming(1, ending));
      height.set(withTiming(0, ending));
    },
  };
}

type Write = (message: string, ...details: unknown[]) => void;

/** A detail that can't be printed must not break what was being logged. */
const harmless =
  (write: Write): Write =>
  (...entry) => {
    try {
      write(...entry);
    } catch {}
  };

const quiet: Write = () => {};

/** Runs before any other code of the app. A release build keeps its log to itself: it writes none. */
export function installLogger(isDevelopment: boolean = __DEV__): void {
  globalThis.debug = isDevelopment
    ? {
        log: harmless((...entry) => console.log(...entry)),
        error: harmless((...entry) => console.error(...entry)),
      }
    : { log: quiet, error: quiet };
}

type Write = (message: string, ...details: unknown[]) => void;

/** An error while printing a detail must not reach the code that logs. */
const withoutThrowing =
  (write: Write): Write =>
  (...entry) => {
    try {
      write(...entry);
    } catch {}
  };

const writeNothing: Write = () => {};

/** Installs the global `debug` before any other code of the app runs. A release build writes no log. */
export function installLogger(isDevelopment: boolean = __DEV__): void {
  globalThis.debug = isDevelopment
    ? {
        log: withoutThrowing((...entry) => console.log(...entry)),
        error: withoutThrowing((...entry) => console.error(...entry)),
      }
    : { log: writeNothing, error: writeNothing };
}

/** Every URL, id and salt of a build. settings/example.json lists the fields. */
type WalletSettings = typeof import('../../settings/example.json');

interface DebugLogger {
  log(message: string, ...details: unknown[]): void;
  error(message: string, ...details: unknown[]): void;
}

/** Writes to the developer's log. It is installed before any other code runs, and never throws. */
declare var debug: DebugLogger;

/** Set by page.js, which every page of the browser build loads first. It is undefined on real phones. */
declare var walletPage: { target: 'android' | 'ios' | 'web'; settings: WalletSettings } | undefined;

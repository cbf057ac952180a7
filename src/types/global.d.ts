/** Every address, id and salt of a build; settings/example.json is the list of its fields. */
type WalletSettings = typeof import('../../settings/example.json');

interface DebugLogger {
  log(message: string, ...details: unknown[]): void;
  error(message: string, ...details: unknown[]): void;
}

/** Writes to the developer's log. Installed before any other code runs; never throws. */
declare var debug: DebugLogger;

/** What the server that delivers the page tells the browser build. Absent on phones. */
declare var walletPage: { target: 'android' | 'ios' | 'web'; settings: WalletSettings } | undefined;

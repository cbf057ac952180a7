/*
 * Forwards app events and install data to an attribution SDK, provided that one is connected and
 * the settings hold a key. Each method asks for the configured SDK when it is called, and optional
 * chaining turns the call into nothing if there is none. Both thrown errors and rejected promises
 * end in the debug log, so callers need no error handling.
 */
import { getErrorMessage } from '@/lib/errors';
import type { AttributionSdk, InstallConversion } from '@/platform/reporting/attributionSdk';
import { target } from '@/platform/target';
import { settings } from '@/settings/settings';

export const EAFEvents = {
  login: 'af_login',
  register: 'af_register',
  derivationPathChanged: 'derivation_path_changed',
  derivationPathScreenViewed: 'derivation_path_screen_viewed',
  tavroWalletInitialized: 'tavro_wallet_initialized',
} as const;
/**
 * A union of the event texts, so both `EAFEvents.login` and the plain text 'af_login' are
 * accepted.
 */
export type EAFEvents = (typeof EAFEvents)[keyof typeof EAFEvents];

let connectedSdk: AttributionSdk | undefined;

/** Has to be called before `init`, with the device's SDK. The web build has none. */
export function connectAttributionService(sdk: AttributionSdk | undefined): void {
  connectedSdk = sdk;
}

const TAG = '[AppsFlyer]';
/**
 * Evaluated anew at each call, so a key or an SDK that is set later takes effect without a
 * restart.
 */
const configuredSdk = () => (settings.reports.attributionKey ? connectedSdk : undefined);

/**
 * Catches only what `run` throws directly. A promise started inside it needs its own rejection
 * handler, as in `init` and `logEvent`.
 */
function logFailuresOf(place: string, run: () => void): void {
  try {
    run();
  } catch (error) {
    debug.error(`${TAG} ${place}:`, getErrorMessage(error));
  }
}

/**
 * The launch flag is compared as text, so `false` and 'false' count the same. It is tested before
 * the status: a later launch with the status 'Organic' logs only that it is not the first. On a
 * first launch, an unknown status logs nothing.
 */
function logInstall({ data }: InstallConversion): void {
  if (data?.is_first_launch === undefined) {
    debug.error(TAG, 'No data or is_first_launch property in response');
  } else if (String(data.is_first_launch) === 'false') {
    debug.log(TAG, 'This is not first launch');
  } else if (data.af_status === 'Non-organic') {
    const from = `Media source: ${data.media_source} Campaign: ${data.campaign}`;
    debug.log(TAG, `This is first launch and a Non-Organic install. ${from}`);
  } else if (data.af_status === 'Organic') {
    debug.log(TAG, 'This is first launch and an Organic Install');
  }
}

/** Reports installs and a few events to the attribution service. Its errors are only logged. */
export const appsFlyerService = {
  init(): void {
    // The app ID is passed only on iOS. Elsewhere the spread of `false` adds no property, and the
    // SDK gets just `devKey`.
    const { attributionKey: devKey, attributionAppId } = settings.reports;
    logFailuresOf('error in init handler', () => {
      configuredSdk()
        ?.init({ devKey, ...(target === 'ios' && { appId: attributionAppId }) })
        .then(
          (result) => debug.log(`${TAG} initialized`, result),
          (error) => debug.error(`${TAG} not initialized`, error),
        );
    });
  },

  /** Returns a function that removes the listeners. */
  initListeners(): () => void {
    // Read once, so that both listeners belong to the same SDK even if another is connected later.
    const sdk = configuredSdk();
    const stopInstall = sdk?.onInstallConversionData((conversion) =>
      logFailuresOf('Error in onInstallConversionData handler', () => logInstall(conversion)),
    );
    const stopOpening = sdk?.onAppOpenAttribution((event) => debug.log(TAG, event));
    return () => {
      stopInstall?.();
      stopOpening?.();
    };
  },

  // Has to be called on the object, because the arrow functions take `this` from here to reach
  // `logEventResult`.
  logEvent(name: EAFEvents, values: Record<string, unknown> = {}): void {
    logFailuresOf('Error in logEvent', () => {
      configuredSdk()
        ?.logEvent(name, values)
        .then(
          (result) => this.logEventResult('log', name, result),
          (error) => this.logEventResult('error', name, error),
        );
    });
  },

  logEventResult(level: 'log' | 'error', name: string, detail?: unknown): void {
    // Only null and undefined are replaced by the text; results such as 0 or `false` are logged as
    // they are.
    debug[level](`${TAG} ${name}`, detail ?? 'No additional data');
  },
};

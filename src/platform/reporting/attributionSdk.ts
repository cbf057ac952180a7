import appsFlyer from 'react-native-appsflyer';

export interface InstallConversion {
  data?: {
    /** "true" or "false", as a string or a boolean. */
    is_first_launch?: string | boolean;
    af_status?: string;
    media_source?: string;
    campaign?: string;
  };
}

/** What the app uses of an attribution service, which reports where installs come from. */
export interface AttributionSdk {
  init(options: { devKey: string; appId?: string }): Promise<unknown>;
  /** Returns a function that removes the listener. */
  onInstallConversionData(listener: (conversion: InstallConversion) => void): () => void;
  /** Returns a function that removes the listener. */
  onAppOpenAttribution(listener: (event: unknown) => void): () => void;
  logEvent(name: string, values: Record<string, unknown>): Promise<unknown>;
}

export const attributionSdk: AttributionSdk = {
  init: (options) => appsFlyer.initSdk({ ...options, onInstallConversionDataListener: true }),
  onInstallConversionData: (listener) => appsFlyer.onInstallConversionData(listener),
  onAppOpenAttribution: (listener) => appsFlyer.onAppOpenAttribution(listener),
  logEvent: (name, values) => appsFlyer.logEvent(name, values),
};

import appsFlyer from 'react-native-appsflyer';

export interface InstallConversion {
  data?: {
    /** "true" or "false". */
    is_first_launch?: string | boolean;
    af_status?: string;
    media_source?: string;
    campaign?: string;
  };
}

/** What the SDK of a service that tells where installs come from does for the app. */
export interface AttributionSdk {
  init(options: { devKey: string; appId?: string }): Promise<unknown>;
  /** Each gives the function that removes the listener. */
  onInstallConversionData(listener: (answer: InstallConversion) => void): () => void;
  onAppOpenAttribution(listener: (event: unknown) => void): () => void;
  logEvent(name: string, values: Record<string, unknown>): Promise<unknown>;
}

export const attributionSdk: AttributionSdk = {
  init: (options) => appsFlyer.initSdk({ ...options, onInstallConversionDataListener: true }),
  onInstallConversionData: (listener) => appsFlyer.onInstallConversionData(listener),
  onAppOpenAttribution: (listener) => appsFlyer.onAppOpenAttribution(listener),
  logEvent: (name, values) => appsFlyer.logEvent(name, values),
};

import CleverTap from 'clevertap-react-native';

/** What the app uses of a push service. Never pass a secret to it. */
export interface PushSdk {
  /** Otherwise the service could show its own pages over the wallet, such as one that asks for the phrase. */
  discardInAppMessages(): void;
  /** Only iPhones need this. */
  registerForPush(): void;
  /** Only Android needs this. */
  createNotificationChannel(channel: NotificationChannel): void;
  /** Shows the system's dialog. The listener of `onPermissionAnswer` receives the user's answer. */
  promptForPushPermission(withFallbackToSettings: boolean): void;
  /** Returns a function that removes the listener. */
  onPermissionAnswer(listener: (isGranted: boolean) => void): () => void;
  isPushPermissionGranted(): Promise<boolean>;
  profileSet(properties: Record<string, unknown>): void;
  profileSetMultiValues(property: string, values: string[]): void;
  recordEvent(name: string, properties: Record<string, unknown>): void;
}

export interface NotificationChannel {
  id: string;
  name: string;
  description: string;
  importance: number;
  showBadge: boolean;
}

export const pushSdk: PushSdk = {
  discardInAppMessages() {
    const evenIfVisible = true;
    CleverTap.discardInAppNotifications(evenIfVisible);
  },
  registerForPush: () => CleverTap.registerForPush(),
  createNotificationChannel: ({ id, name, description, importance, showBadge }) =>
    CleverTap.createNotificationChannel(id, name, description, importance, showBadge),
  promptForPushPermission: (withFallbackToSettings) =>
    CleverTap.promptForPushPermission(withFallbackToSettings),
  onPermissionAnswer(listener) {
    const event = CleverTap.CleverTapPushPermissionResponseReceived;
    CleverTap.addListener(event, ({ accepted }: { accepted: unknown }) =>
      listener(Boolean(accepted)),
    );
    return () => CleverTap.removeListener(event);
  },
  isPushPermissionGranted: () =>
    new Promise((resolve, reject) => {
      CleverTap.isPushPermissionGranted((error, isGranted) =>
        error ? reject(error) : resolve(Boolean(isGranted)),
      );
    }),
  profileSet: (properties) => CleverTap.profileSet(properties),
  profileSetMultiValues: (property, values) =>
    CleverTap.profileSetMultiValuesForKey(values, property),
  recordEvent: (name, properties) => CleverTap.recordEvent(name, properties),
};

import { getErrorMessage } from '@/lib/errors';
import { androidApiLevel, target } from '@/platform/target';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import type { SettingsManager } from '@/services/preferences/settingsManager';
import { ENotificationsStatus } from '@/services/preferences/settingsStorage';
import { settings } from '@/settings/settings';
import { translate } from '@/translations/translate';

/** What the SDK of a push and engagement service does for the app. It is given no secret. */
export interface PushSdk {
  /** On iPhones. */
  registerForPush(): void;
  /** On Android. */
  createNotificationChannel(channel: NotificationChannel): void;
  /** Shows the system's question. The listener gets the answer. */
  promptForPushPermission(withFallbackToSettings: boolean): void;
  /** Gives the function that removes the listener. */
  onPermissionAnswer(listener: (isGranted: boolean) => void): () => void;
  isPushPermissionGranted(): Promise<boolean>;
  profileSet(properties: Record<string, unknown>): void;
  profileSetMultiValues(property: string, values: string[]): void;
  recordEvent(name: string, properties: Record<string, unknown>): void;
}

interface NotificationChannel {
  id: string;
  name: string;
  description: string;
  importance: number;
  showBadge: boolean;
}

const CHANNEL: NotificationChannel = {
  id: 'General',
  name: 'General',
  description: 'Channel-General',
  importance: 5,
  showBadge: true,
};

/** Older Androids let every app notify: there the app asks for itself. */
const isPermissionOfSystem = () => target !== 'android' || androidApiLevel >= 31;

const logFailure = (error: unknown): void =>
  debug.error('Error in the push service', getErrorMessage(error));

/** The application services, read anew each time. */
interface LiveServices {
  readonly settingsManager: SettingsManager;
  readonly constants: { readonly CLEVERTAP_PROFILE_ACCOUNTS_KEY: string };
}

/** Whether the user wants push notifications, and who gets them. */
export class Clevertap {
  private sdk?: PushSdk;

  constructor(private readonly appService: LiveServices) {}

  /** No SDK is part of this build: the user's choice is kept, and nothing is sent or asked. */
  connect(sdk: PushSdk): void {
    if (!settings.reports.pushAccount) return;
    this.sdk = sdk;
    this.initListeners();
  }

  initListeners(): () => void {
    const stop = this.sdk?.onPermissionAnswer((isGranted) => {
      if (isGranted) this.enablePushNotifications();
      else this.disablePushNotifications();
    });
    return stop ?? (() => {});
  }

  initPushNotifications(): void {
    if (target === 'ios') this.reach((sdk) => sdk.registerForPush());
    if (target === 'android') this.reach((sdk) => sdk.createNotificationChannel(CHANNEL));
    this.profileSet({ 'MSG-push': true });
  }

  async enablePushNotifications(): Promise<void> {
    this.initPushNotifications();
    await this.appService.settingsManager.setPushNotificationStatus(ENotificationsStatus.enabled);
  }

  async disablePushNotifications(untilLogin = false): Promise<void> {
    this.profileSet({ 'MSG-push': false });
    await this.appService.settingsManager.setPushNotificationStatus(
      untilLogin ? ENotificationsStatus.disabledUntilLogin : ENotificationsStatus.disabled,
    );
  }

  /** Asks for the permission. There is nothing to ask where no service would send anything. */
  promptPushPrimer(): void {
    if (!this.sdk) return;
    if (isPermissionOfSystem()) {
      this.reach((sdk) => sdk.promptForPushPermission(true));
      return;
    }
    confirmAlert(
      translate('titles.enableNotifications'),
      translate('descriptions.enableNotifications'),
      [
        {
          text: translate('cancel'),
          style: 'cancel',
          onPress: () => this.disablePushNotifications(),
        },
        { text: translate('buttons.allow'), onPress: () => this.enablePushNotifications() },
      ],
    );
  }

  /** For a user who has signed in and accepted the terms. */
  async handlePushNotifications(): Promise<void> {
    const status = this.appService.settingsManager.pushNotificationStatus;
    if (status === ENotificationsStatus.disabledUntilLogin) await this.enablePushNotifications();
    if (status === undefined) this.promptPushPrimer();
  }

  /** The permission can change in the system's settings while the app is in the background. */
  async togglePushNotificationsBasedOnPermissions(): Promise<void> {
    if (!this.sdk || !isPermissionOfSystem()) return;
    const isGranted = await this.sdk.isPushPermissionGranted().catch(logFailure);
    const status = this.appService.settingsManager.pushNotificationStatus;
    const isOff = status === undefined || status === ENotificationsStatus.disabled;
    if (isGranted && isOff) await this.enablePushNotifications();
    if (isGranted === false && status === ENotificationsStatus.enabled) {
      await this.disablePushNotifications();
    }
  }

  setUserAccounts(ids: string[]): void {
    if (ids.length === 0) return;
    const property = this.appService.constants.CLEVERTAP_PROFILE_ACCOUNTS_KEY;
    this.reach((sdk) => sdk.profileSetMultiValues(property, ids));
  }

  profileSet(properties: Record<string, unknown>): void {
    this.reach((sdk) => sdk.profileSet(properties));
  }

  recordEvent(name: string, properties: Record<string, unknown> = {}): void {
    this.reach((sdk) => sdk.recordEvent(name, properties));
  }

  /** Nothing in the wallet waits for the service or fails with it. */
  private reach(use: (sdk: PushSdk) => void): void {
    try {
      if (this.sdk) use(this.sdk);
    } catch (error) {
      logFailure(error);
    }
  }
}

let clevertapService: Clevertap | undefined;

/** There is one for the whole run. */
export function createCleverTap(appService: LiveServices): Clevertap {
  clevertapService ??= new Clevertap(appService);
  return clevertapService;
}

export function getCleverTap(): Clevertap | undefined {
  if (!clevertapService) {
    debug.error(
      'clevertapService is not initialized. Perhaps you forgot to call createCleverTap function?',
    );
  }
  return clevertapService;
}

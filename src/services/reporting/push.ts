import { getErrorMessage } from '@/lib/errors';
import type { NotificationChannel, PushSdk } from '@/platform/reporting/pushSdk';
import { androidApiLevel, target } from '@/platform/target';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import type { SettingsManager } from '@/services/preferences/settingsManager';
import { ENotificationsStatus } from '@/services/preferences/settingsStorage';
import { settings } from '@/settings/settings';
import { translate } from '@/translations/translate';

/** @public Names for `recordEvent`. The wallet records none. */
export const ECTEvents = { login: 'User logged in' } as const;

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
  private readonly listeners = new Set<() => void>();

  constructor(private readonly appService: LiveServices) {}

  /** Without an account in the settings the user's choice is kept, and nothing is sent or asked. */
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
    await this.setStatus(ENotificationsStatus.enabled);
  }

  async disablePushNotifications(untilLogin = false): Promise<void> {
    this.profileSet({ 'MSG-push': false });
    const { disabled, disabledUntilLogin } = ENotificationsStatus;
    // A permission that is there now is no news at the next return to the app.
    await Promise.all([
      this.setStatus(untilLogin ? disabledUntilLogin : disabled),
      this.readPermission(),
    ]);
  }

  /** Tells of each change of the status, until the result is called. */
  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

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

  /**
   * The permission can change in the system's settings while the app is in the background. Only one
   * that is newly granted turns notifications on: the user may have switched them off in the app.
   */
  async togglePushNotificationsBasedOnPermissions(): Promise<void> {
    const { settingsManager } = this.appService;
    const wasRefused = settingsManager.getSetting('isPushPermitted') === false;
    const isGranted = await this.readPermission();
    const status = settingsManager.pushNotificationStatus;
    const isWanted =
      status === undefined || (status === ENotificationsStatus.disabled && wasRefused);
    if (isGranted && isWanted) await this.enablePushNotifications();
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

  private async setStatus(status: ENotificationsStatus): Promise<void> {
    const saving = this.appService.settingsManager.setPushNotificationStatus(status);
    for (const listener of this.listeners) listener();
    await saving;
  }

  /** Whether the system allows notifications, which is also noted; nothing if it does not say. */
  private async readPermission(): Promise<boolean | undefined> {
    if (!this.sdk || !isPermissionOfSystem()) return undefined;
    try {
      const isGranted = await this.sdk.isPushPermissionGranted();
      await this.appService.settingsManager.setSetting('isPushPermitted', isGranted);
      return isGranted;
    } catch (error) {
      logFailure(error);
      return undefined;
    }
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

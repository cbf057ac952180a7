import { getErrorMessage } from '@/lib/errors';
import type { NotificationChannel, PushSdk } from '@/platform/reporting/pushSdk';
import { androidApiLevel, target } from '@/platform/target';
import { confirmAlert } from '@/services/feedback/confirmAlert';
import type { SettingsManager } from '@/services/preferences/settingsManager';
import { ENotificationsStatus } from '@/services/preferences/settingsStorage';
import { settings } from '@/settings/settings';
import { translate } from '@/translations/translate';

/** @public Names for `recordEvent`. The wallet records no events. */
export const ECTEvents = { login: 'User logged in' } as const;

const CHANNEL: NotificationChannel = {
  id: 'General',
  name: 'General',
  description: 'Channel-General',
  importance: 5,
  showBadge: true,
};

/**
 * On older versions of Android the app asks in its own dialog. On others the push service asks, and shows
 * the system's dialog if there is one.
 */
const systemAsksForPermission = () => target !== 'android' || androidApiLevel >= 31;

const logFailure = (error: unknown): void =>
  debug.error('Error in the push service', getErrorMessage(error));

/** The part of `appService` that is needed here. Its members change, so they must not be kept. */
interface CurrentServices {
  readonly settingsManager: SettingsManager;
  readonly constants: { readonly CLEVERTAP_PROFILE_ACCOUNTS_KEY: string };
}

/** Manages whether the user wants push notifications, and for which accounts. */
export class Clevertap {
  private sdk?: PushSdk;
  private readonly listeners = new Set<() => void>();

  constructor(private readonly appService: CurrentServices) {}

  /**
   * Does nothing if the settings contain no push account. Then only the user's choice is saved, and
   * nothing is sent or asked.
   */
  connect(sdk: PushSdk): void {
    if (!settings.reports.pushAccount) return;
    this.sdk = sdk;
    this.callSdk(() => sdk.discardInAppMessages());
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
    if (target === 'ios') this.callSdk((sdk) => sdk.registerForPush());
    if (target === 'android') this.callSdk((sdk) => sdk.createNotificationChannel(CHANNEL));
    // The service sends no notifications while this property of the profile is false.
    this.profileSet({ 'MSG-push': true });
  }

  async enablePushNotifications(): Promise<void> {
    this.initPushNotifications();
    await this.setStatus(ENotificationsStatus.enabled);
  }

  /**
   * Turns notifications on for a user who wants them. If the system refuses them, it first asks for the
   * permission, and its answer decides.
   */
  async requestPushNotifications(): Promise<void> {
    if ((await this.readAndSavePermission()) === false) this.promptPushPrimer();
    else await this.enablePushNotifications();
  }

  async disablePushNotifications(untilLogin = false): Promise<void> {
    this.profileSet({ 'MSG-push': false });
    const { disabled, disabledUntilLogin } = ENotificationsStatus;
    // The system's permission is saved too. Otherwise the app would take it for newly granted when it next
    // returns from the background, and turn notifications on again.
    await Promise.all([
      this.setStatus(untilLogin ? disabledUntilLogin : disabled),
      this.readAndSavePermission(),
    ]);
  }

  /** Calls the listener at each change of the status, until the returned function is called. */
  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  /** Asks for the permission, unless there is no service that could send notifications. */
  promptPushPrimer(): void {
    if (!this.sdk) return;
    if (systemAsksForPermission()) {
      const withFallbackToSettings = true;
      this.callSdk((sdk) => sdk.promptForPushPermission(withFallbackToSettings));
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

  /** Has to be called when the user has logged in and accepted the terms. */
  async handlePushNotifications(): Promise<void> {
    await this.togglePushNotificationsBasedOnPermissions();
    const status = this.appService.settingsManager.pushNotificationStatus;
    if (status === ENotificationsStatus.disabledUntilLogin) await this.requestPushNotifications();
    if (status === undefined) this.promptPushPrimer();
  }

  /**
   * Has to be called when the app starts or returns from the background, since the permission may have
   * changed in the meantime. Only a new permission turns notifications on, since the user may have turned them off
   * in the app.
   */
  async togglePushNotificationsBasedOnPermissions(): Promise<void> {
    const { settingsManager } = this.appService;
    const wasRefused = settingsManager.getSetting('isPushPermitted') === false;
    const isGranted = await this.readAndSavePermission();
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
    this.callSdk((sdk) => sdk.profileSetMultiValues(property, ids));
  }

  profileSet(properties: Record<string, unknown>): void {
    this.callSdk((sdk) => sdk.profileSet(properties));
  }

  recordEvent(name: string, properties: Record<string, unknown> = {}): void {
    this.callSdk((sdk) => sdk.recordEvent(name, properties));
  }

  private async setStatus(status: ENotificationsStatus): Promise<void> {
    const saving = this.appService.settingsManager.setPushNotificationStatus(status);
    for (const listener of this.listeners) listener();
    await saving;
  }

  /**
   * Returns whether the system allows notifications, and saves it. Undefined if that is not known.
   */
  private async readAndSavePermission(): Promise<boolean | undefined> {
    if (!this.sdk || !systemAsksForPermission()) return undefined;
    try {
      const isGranted = await this.sdk.isPushPermissionGranted();
      await this.appService.settingsManager.setSetting('isPushPermitted', isGranted);
      return isGranted;
    } catch (error) {
      logFailure(error);
      return undefined;
    }
  }

  /**
   * Calls the SDK if there is one. Errors are only logged, so that the wallet never fails with it.
   */
  private callSdk(use: (sdk: PushSdk) => void): void {
    try {
      if (this.sdk) use(this.sdk);
    } catch (error) {
      logFailure(error);
    }
  }
}

let clevertapService: Clevertap | undefined;

/** Creates the service at the first call, and then always returns the same one. */
export function createCleverTap(appService: CurrentServices): Clevertap {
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

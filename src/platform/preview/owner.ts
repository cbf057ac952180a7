import type { PermissionKind, PermissionStatus } from '../device/permissions';
import { ask } from './dialog';

/** The app never requests "notifications": the push service does. */
export type OwnerPermission = PermissionKind | 'notifications';

/** The settings of the simulated phone. Like those of a real one, they survive a reload of the app. */
interface PhoneSettings {
  hasScreenLock: boolean;
  hasFingerprints: boolean;
  /** This number changes whenever a fingerprint is added or all are removed, which destroys older keys. */
  fingerprintSet: number;
  /** "ask" shows the phone's dialogs to the user; "yes" and "cancel" answer them without showing them. */
  answer: 'ask' | 'yes' | 'cancel';
  /** The permissions that the owner has decided on. */
  permissions: Partial<Record<OwnerPermission, PermissionStatus>>;
  contactCount: number;
}

const STORAGE_KEY = 'previewPhone';
const defaultSettings: PhoneSettings = {
  hasScreenLock: true,
  hasFingerprints: true,
  fingerprintSet: 1,
  answer: 'ask',
  permissions: {},
  contactCount: 24,
};

export const phoneSettings = (): PhoneSettings => ({
  ...defaultSettings,
  ...JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}'),
});

export function configure(changes: Partial<Omit<PhoneSettings, 'fingerprintSet'>>): void {
  const settings = phoneSettings();
  const changesFingerprints = 'hasFingerprints' in changes;
  const fingerprintSet = settings.fingerprintSet + (changesFingerprints ? 1 : 0);
  localStorage.setItem(STORAGE_KEY, JSON.stringify({ ...settings, ...changes, fingerprintSet }));
}

/** Asks for a fingerprint, and returns whether the owner agreed. */
export async function ownerAgrees(title: string, cancel: string): Promise<boolean> {
  const { answer } = phoneSettings();
  if (answer !== 'ask') return answer === 'yes';
  const touch = 'Touch the sensor';
  return (await ask({ title, choices: [touch, cancel] })) === touch;
}

/** Shows the app's page of the system settings. */
export async function openSettings(): Promise<void> {
  const switchLock = 'Switch the screen lock on or off';
  const addFingerprint = 'Enrol another fingerprint';
  const removeFingerprints = 'Remove all fingerprints';
  const allowAll = 'Allow the camera, photos, contacts and notifications';
  const forgetPermissions = 'Forget these permissions';
  const goBack = 'Back to the app';
  for (;;) {
    const { hasScreenLock, hasFingerprints } = phoneSettings();
    const choice = await ask({
      title: 'Settings of the simulated phone',
      text: `Screen lock: ${hasScreenLock ? 'on' : 'off'}\nFingerprints: ${hasFingerprints ? 'enrolled' : 'none'}`,
      choices: [
        switchLock,
        addFingerprint,
        removeFingerprints,
        allowAll,
        forgetPermissions,
        goBack,
      ],
    });
    if (choice === goBack) return;
    if (choice === addFingerprint) configure({ hasFingerprints: true, hasScreenLock: true });
    if (choice === removeFingerprints) configure({ hasFingerprints: false });
    if (choice === forgetPermissions) configure({ permissions: {} });
    if (choice === allowAll) {
      configure({
        permissions: {
          camera: 'granted',
          storage: 'granted',
          contacts: 'granted',
          notifications: 'granted',
        },
      });
    }
    // A phone without a lock has no fingerprints either.
    if (choice === switchLock && hasScreenLock)
      configure({ hasFingerprints: false, hasScreenLock: false });
    if (choice === switchLock && !hasScreenLock) configure({ hasScreenLock: true });
  }
}

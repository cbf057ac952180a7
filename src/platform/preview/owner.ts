import type { PermissionKind, PermissionStatus } from '../device/permissions';
import { ask } from './dialog';

/** The app never requests "notifications": the push service does. */
export type OwnerPermission = PermissionKind | 'notifications';

/** The settings of the simulated phone. Like those of a real one, they survive a reload of the app. */
interface PhoneSettings {
  hasScreenLock: boolean;
  hasFingerprints: boolean;
  /** How often the enrolled fingerprints have changed. */
  fingerprintChanges: number;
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
  fingerprintChanges: 0,
  answer: 'ask',
  permissions: {},
  contactCount: 24,
};

export const phoneSettings = (): PhoneSettings => ({
  ...defaultSettings,
  ...JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '{}'),
});

function save(changes: Partial<PhoneSettings>): void {
  localStorage.setItem(STORAGE_KEY, JSON.stringify({ ...phoneSettings(), ...changes }));
}

/** Changes the given settings. Fingerprints have their own functions, because their changes must be counted. */
export function configure(
  changes: Partial<Omit<PhoneSettings, 'hasFingerprints' | 'fingerprintChanges'>>,
): void {
  save(changes);
}

/** As on a real phone, a secret that needs a fingerprint can no longer be read afterwards. */
function changeFingerprints(hasFingerprints: boolean): void {
  save({ hasFingerprints, fingerprintChanges: phoneSettings().fingerprintChanges + 1 });
}

export const enrolFingerprint = () => changeFingerprints(true);
export const removeFingerprints = () => changeFingerprints(false);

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
  const enrol = 'Enrol another fingerprint';
  const removeAll = 'Remove all fingerprints';
  const allowAll = 'Allow the camera, photos, contacts and notifications';
  const forgetPermissions = 'Forget these permissions';
  const goBack = 'Back to the app';
  for (;;) {
    const { hasScreenLock, hasFingerprints } = phoneSettings();
    const choice = await ask({
      title: 'Settings of the simulated phone',
      text: `Screen lock: ${hasScreenLock ? 'on' : 'off'}\nFingerprints: ${hasFingerprints ? 'enrolled' : 'none'}`,
      choices: [switchLock, enrol, removeAll, allowAll, forgetPermissions, goBack],
    });
    if (choice === goBack) return;
    if (choice === enrol) {
      enrolFingerprint();
      configure({ hasScreenLock: true });
    }
    if (choice === removeAll) removeFingerprints();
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
    if (choice === switchLock) {
      configure({ hasScreenLock: !hasScreenLock });
      // A phone without a lock has no fingerprints either.
      if (hasScreenLock) removeFingerprints();
    }
  }
}

import type { PermissionKind, PermissionStatus } from '../device/permissions';
import { ask } from './dialog';

/** The app never requests "notifications": the push service does. */
export type OwnerPermission = PermissionKind | 'notifications';

/** The settings of the simulated phone. Like those of a real one, they survive a reload of the app. */
interface Enrolment {
  hasScreenLock: boolean;
  hasFingerprints: boolean;
  /** This number changes whenever a fingerprint is added or all are removed, which destroys older keys. */
  fingerprintSet: number;
  /** "ask" shows a dialog for each question to the owner; the others answer it at once. */
  answer: 'ask' | 'yes' | 'cancel';
  /** The permissions that the owner has decided on. */
  permissions: Partial<Record<OwnerPermission, PermissionStatus>>;
  contactCount: number;
}

const ITEM = 'previewPhone';
const asSold: Enrolment = {
  hasScreenLock: true,
  hasFingerprints: true,
  fingerprintSet: 1,
  answer: 'ask',
  permissions: {},
  contactCount: 24,
};

export const enrolment = (): Enrolment => ({
  ...asSold,
  ...JSON.parse(localStorage.getItem(ITEM) ?? '{}'),
});

export function enrol(changes: Partial<Omit<Enrolment, 'fingerprintSet'>>): void {
  const now = enrolment();
  const changed = 'hasFingerprints' in changes;
  const fingerprintSet = now.fingerprintSet + (changed ? 1 : 0);
  localStorage.setItem(ITEM, JSON.stringify({ ...now, ...changes, fingerprintSet }));
}

/** Asks for a fingerprint, and returns whether the owner agreed. */
export async function ownerAgrees(title: string, cancel: string): Promise<boolean> {
  const { answer } = enrolment();
  if (answer !== 'ask') return answer === 'yes';
  const touch = 'Touch the sensor';
  return (await ask({ title, choices: [touch, cancel] })) === touch;
}

/** Shows the app's page of the system settings. */
export async function openSettings(): Promise<void> {
  const lock = 'Switch the screen lock on or off';
  const finger = 'Enrol another fingerprint';
  const none = 'Remove all fingerprints';
  const allow = 'Allow the camera, photos, contacts and notifications';
  const forget = 'Forget these permissions';
  const back = 'Back to the app';
  for (;;) {
    const { hasScreenLock, hasFingerprints } = enrolment();
    const choice = await ask({
      title: 'Settings of the simulated phone',
      text: `Screen lock: ${hasScreenLock ? 'on' : 'off'}\nFingerprints: ${hasFingerprints ? 'enrolled' : 'none'}`,
      choices: [lock, finger, none, allow, forget, back],
    });
    if (choice === back) return;
    if (choice === finger) enrol({ hasFingerprints: true, hasScreenLock: true });
    if (choice === none) enrol({ hasFingerprints: false });
    if (choice === forget) enrol({ permissions: {} });
    if (choice === allow) {
      enrol({
        permissions: {
          camera: 'granted',
          storage: 'granted',
          contacts: 'granted',
          notifications: 'granted',
        },
      });
    }
    // A phone without a lock has no fingerprints either.
    if (choice === lock && hasScreenLock) enrol({ hasFingerprints: false, hasScreenLock: false });
    if (choice === lock && !hasScreenLock) enrol({ hasScreenLock: true });
  }
}

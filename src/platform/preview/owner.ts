import type { PermissionKind, PermissionStatus } from '../device/permissions';
import { ask } from './dialog';

/** The push service asks for notifications by itself. */
export type OwnerPermission = PermissionKind | 'notifications';

/** What the simulated phone knows of its owner. Survives a reload, like a real phone's settings. */
interface Enrolment {
  hasScreenLock: boolean;
  hasFingerprints: boolean;
  /** A new number whenever a fingerprint is added or all are removed: older keys are lost then. */
  fingerprintSet: number;
  /** How questions for the owner are answered: by a person in a dialog, or at once. */
  answer: 'ask' | 'yes' | 'cancel';
  /** What the owner has said about the app's permissions. */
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

/** Whether the owner agreed. */
export async function ownerAgrees(title: string, cancel: string): Promise<boolean> {
  const { answer } = enrolment();
  if (answer !== 'ask') return answer === 'yes';
  const touch = 'Touch the sensor';
  return (await ask({ title, choices: [touch, cancel] })) === touch;
}

/** The page of the system settings that matters to the app. */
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

import type { PermissionResponse } from 'expo';
import { target } from '../target';

export type PermissionKind = 'camera' | 'storage' | 'contacts';

/** Denied can still be asked for; once blocked, only the system's settings help. */
export type PermissionStatus = 'granted' | 'denied' | 'blocked' | 'unavailable';

export interface Permission {
  check(): Promise<PermissionStatus>;
  /** Asks the user. */
  request(): Promise<PermissionStatus>;
}

type Question = () => Promise<PermissionResponse>;

async function answerTo(question: Question): Promise<PermissionStatus> {
  try {
    const { granted, canAskAgain } = await question();
    if (granted) return 'granted';
    return canAskAgain ? 'denied' : 'blocked';
  } catch (error) {
    debug.error('A permission could not be read or asked for', error);
    return 'unavailable';
  }
}

const permission = (check: Question, request: Question): Permission => ({
  check: () => answerTo(check),
  request: () => answerTo(request),
});

// On an iPhone only who may also read the photos can keep an album there.
const onlyWrites = target === 'android';

/** Modules are loaded when they are first needed. Untried on a device. */
export const permissions: Record<PermissionKind, Permission> = {
  camera: permission(
    async () => (await import('expo-camera')).Camera.getCameraPermissionsAsync(),
    async () => (await import('expo-camera')).Camera.requestCameraPermissionsAsync(),
  ),
  storage: permission(
    async () => (await import('expo-media-library')).getPermissionsAsync(onlyWrites),
    async () => (await import('expo-media-library')).requestPermissionsAsync(onlyWrites),
  ),
  contacts: permission(
    async () => (await import('expo-contacts')).getPermissionsAsync(),
    async () => (await import('expo-contacts')).requestPermissionsAsync(),
  ),
};

import type { PermissionResponse } from 'expo';
import { target } from '../target';

export type PermissionKind = 'camera' | 'storage' | 'contacts';

/** After "denied" the app can ask again; after "blocked" only the system's settings help. */
export type PermissionStatus = 'granted' | 'denied' | 'blocked' | 'unavailable';

export interface Permission {
  check(): Promise<PermissionStatus>;
  /** Asks the user. */
  request(): Promise<PermissionStatus>;
}

type PermissionCall = () => Promise<PermissionResponse>;

async function statusFrom(call: PermissionCall): Promise<PermissionStatus> {
  try {
    const { granted, canAskAgain } = await call();
    if (granted) return 'granted';
    return canAskAgain ? 'denied' : 'blocked';
  } catch (error) {
    debug.error('A permission could not be read or asked for', error);
    return 'unavailable';
  }
}

const permission = (check: PermissionCall, request: PermissionCall): Permission => ({
  check: () => statusFrom(check),
  request: () => statusFrom(request),
});

// On an iPhone, an app that saves photos in its own album must also be allowed to read the photos.
const onlyWrites = target === 'android';

/** Each native module is loaded when it is first needed. None has been tried on a device. */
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

/*
 * Answers permission calls from the simulated phone, or with "unavailable" when there is none. The
 * choice is made once for each kind, when the module loads.
 */
import { simulatedPhone } from '../simulatedPhone';
import type { Permission, PermissionKind } from './permissions';

/** Nothing in the web build asks for these permissions. */
const unavailable: Permission = {
  check: async () => 'unavailable',
  request: async () => 'unavailable',
};

const permission = (kind: PermissionKind) => simulatedPhone?.permission(kind) ?? unavailable;

export const permissions: Record<PermissionKind, Permission> = {
  camera: permission('camera'),
  storage: permission('storage'),
  contacts: permission('contacts'),
};

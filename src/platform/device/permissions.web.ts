import { simulatedPhone } from '../simulatedPhone';
import type { Permission, PermissionKind } from './permissions';

/** The web build needs no permission. */
const notNeeded: Permission = {
  check: async () => 'unavailable',
  request: async () => 'unavailable',
};

const permission = (kind: PermissionKind) => simulatedPhone?.permission(kind) ?? notNeeded;

export const permissions: Record<PermissionKind, Permission> = {
  camera: permission('camera'),
  storage: permission('storage'),
  contacts: permission('contacts'),
};

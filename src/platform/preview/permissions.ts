import type { Permission } from '../device/permissions';
import { ask } from './dialog';
import { configure, type OwnerPermission, phoneSettings } from './owner';

const purposes: Record<OwnerPermission, string> = {
  camera: 'use the camera',
  storage: 'save to your photos',
  contacts: 'read your contacts',
  notifications: 'send you notifications',
};
const allow = 'Allow';
const refuse = "Don't allow";

/** Remembers the owner's answers. After two refusals the phone never asks again. */
export function previewPermission(kind: OwnerPermission): Permission {
  const check = async () => phoneSettings().permissions[kind] ?? 'denied';
  return {
    check,
    async request() {
      const { answer, permissions } = phoneSettings();
      if (permissions[kind] === 'blocked') return 'blocked';
      const title = `Allow Tolvane to ${purposes[kind]}?`;
      const choice = answer === 'ask' ? await ask({ title, choices: [allow, refuse] }) : answer;
      const statusIfRefused = permissions[kind] === 'denied' ? 'blocked' : 'denied';
      const status = choice === allow || choice === 'yes' ? 'granted' : statusIfRefused;
      configure({ permissions: { ...permissions, [kind]: status } });
      return status;
    },
  };
}

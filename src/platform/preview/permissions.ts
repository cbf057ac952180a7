import type { Permission } from '../device/permissions';
import { ask } from './dialog';
import { enrol, enrolment, type OwnerPermission } from './owner';

const uses: Record<OwnerPermission, string> = {
  camera: 'use the camera',
  storage: 'save to your photos',
  contacts: 'read your contacts',
  notifications: 'send you notifications',
};
const yes = 'Allow';
const no = "Don't allow";

/** Remembers the owner's answers. After two refusals the phone never asks again. */
export function previewPermission(kind: OwnerPermission): Permission {
  const check = async () => enrolment().permissions[kind] ?? 'denied';
  return {
    check,
    async request() {
      const { answer, permissions } = enrolment();
      if (permissions[kind] === 'blocked') return 'blocked';
      const title = `Allow Tolvane to ${uses[kind]}?`;
      const choice = answer === 'ask' ? await ask({ title, choices: [yes, no] }) : answer;
      const refused = permissions[kind] === 'denied' ? 'blocked' : 'denied';
      const status = choice === yes || choice === 'yes' ? 'granted' : refused;
      enrol({ permissions: { ...permissions, [kind]: status } });
      return status;
    },
  };
}

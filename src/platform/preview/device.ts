import type { InviteContact } from '../device/contacts';
import type { Permission, PermissionKind } from '../device/permissions';
import type { BackButtonHandler } from '../input/backButton';
import type { Share } from '../links/share';
import type { ReportingSdks } from '../reporting/sdks';
import type { Vault } from '../vault/vault';
import { readContacts } from './contacts';
import type { PreviewControls } from './controls';
import { ask } from './dialog';
import { configure, enrolFingerprint, openSettings, removeFingerprints } from './owner';
import { showButtons } from './panel';
import { previewPermission } from './permissions';
import { choosePhoto } from './photos';
import { previewSdks } from './reporting';
import { showSystemBars } from './systemBars';
import { previewVault } from './vault';

/** What the simulated phone offers to the app. Only src/platform may use it. */
export interface PreviewDevice {
  target: 'android' | 'ios';
  androidApiLevel: number;
  /** The size of both the screen and the app's window, in points. */
  size: { width: number; height: number };
  /** The parts of the window that the system's bars cover, in points. */
  insets: { top: number; bottom: number; left: number; right: number };
  vault(service: string): Vault;
  links: { launchLink: string | null; onLink(listener: (url: string) => void): () => void };
  backButton: { onPress(handler: BackButtonHandler): () => void };
  camera: { onCode(listener: (text: string) => void): () => void };
  screen: { protect(): () => void };
  permission(kind: PermissionKind): Permission;
  share: Share;
  readContacts(): InviteContact[];
  choosePhoto: typeof choosePhoto;
  /** Shows the draft that the phone's message or mail app would open. */
  showDraft(title: string, text: string): Promise<void>;
  reportingSdks: ReportingSdks;
  exitApp(): void;
  openSettings(): void;
}

declare global {
  var previewPhone: PreviewControls | undefined;
}

export function startPreviewDevice(target: 'android' | 'ios'): PreviewDevice {
  const backHandlers: BackButtonHandler[] = [];
  const linkListeners = new Set<(url: string) => void>();
  const codeListeners = new Set<(text: string) => void>();
  const screenProtections = new Set<object>();

  const showAppIsAway = (title: string) => ask({ title, choices: ['Open it again'] });

  async function exitApp() {
    await showAppIsAway('The app is closed');
    location.reload();
  }

  const controls: PreviewControls = {
    pressBack() {
      if (target !== 'android') return;
      const isHandled = [...backHandlers].reverse().some((handler) => handler());
      if (!isHandled) showAppIsAway('The app is in the background');
    },
    openLink: (url) => linkListeners.forEach((listener) => void listener(url)),
    showCode: (text) => codeListeners.forEach((listener) => void listener(text)),
    configure,
    enrolFingerprint,
    removeFingerprints,
    reports: [],
    openSettings,
    get isScreenProtected() {
      return screenProtections.size > 0;
    },
  };
  globalThis.previewPhone = controls;
  showButtons(target, controls);
  const insets = showSystemBars(target);

  return {
    target,
    androidApiLevel: target === 'android' ? 34 : 0,
    // A smaller window simulates a smaller phone.
    size: { width: Math.min(innerWidth || 420, 420), height: innerHeight || 800 },
    insets,
    vault: previewVault,
    links: {
      // "?launch=LINK" in the URL of the page simulates an app that was started by a link.
      launchLink: new URLSearchParams(location.search).get('launch'),
      onLink(listener) {
        linkListeners.add(listener);
        return () => linkListeners.delete(listener);
      },
    },
    backButton: {
      onPress(handler) {
        backHandlers.push(handler);
        return () => {
          const index = backHandlers.lastIndexOf(handler);
          if (index >= 0) backHandlers.splice(index, 1);
        };
      },
    },
    camera: {
      onCode(listener) {
        codeListeners.add(listener);
        return () => codeListeners.delete(listener);
      },
    },
    screen: {
      protect() {
        const protection = {};
        screenProtections.add(protection);
        return () => screenProtections.delete(protection);
      },
    },
    permission: previewPermission,
    readContacts,
    choosePhoto,
    async showDraft(title, text) {
      await ask({ title, text, choices: ['Done'] });
    },
    reportingSdks: previewSdks((...call) => controls.reports.push(call)),
    async share({ url, message, dialogTitle }) {
      const text = [message, target === 'ios' ? url : undefined].filter(Boolean).join('\n');
      await ask({ title: dialogTitle ?? 'Share', text, choices: ['Done'] });
      return true;
    },
    exitApp,
    openSettings,
  };
}

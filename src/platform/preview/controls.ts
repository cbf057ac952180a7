import type { configure, enrolFingerprint, removeFingerprints } from './owner';

/** The controls of the simulated phone. Tests and the buttons beside the phone use them as `previewPhone`. */
export interface PreviewControls {
  /** Presses Android's back button. If nothing in the app handles it, the app goes to the background. */
  pressBack(): void;
  openLink(url: string): void;
  /** Holds a QR code with this text in front of the camera, if the camera is on. */
  showCode(text: string): void;
  /** Changes the phone's settings, and how its system dialogs are answered. */
  configure: typeof configure;
  enrolFingerprint: typeof enrolFingerprint;
  removeFingerprints: typeof removeFingerprints;
  openSettings(): void;
  readonly isScreenProtected: boolean;
  /** The calls to the push, attribution and crash services, each with its name and then its arguments. */
  readonly reports: unknown[][];
}

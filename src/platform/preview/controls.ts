import type { enrol } from './owner';

/** The controls of the simulated phone, which tests and its buttons use as `previewPhone`. */
export interface PreviewControls {
  /** Presses Android's back button. If nothing in the app handles it, the app goes to the background. */
  pressBack(): void;
  openLink(url: string): void;
  /** Shows a QR code to the camera, if the camera is on. */
  showCode(text: string): void;
  /** Changes the fingerprints, the screen lock, the permissions, and how system dialogs are answered. */
  enrol: typeof enrol;
  openSettings(): void;
  readonly isScreenProtected: boolean;
  /** The calls to the push, attribution and crash services, each with its name and then its arguments. */
  readonly reports: unknown[][];
}

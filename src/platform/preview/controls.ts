import type { enrol } from './owner';

/** What a test or a person does to the simulated phone: `previewPhone` in the page. */
export interface PreviewControls {
  /** Android only. Sends the app to the background if nothing in it takes the press. */
  pressBack(): void;
  openLink(url: string): void;
  /** Holds a QR code up to the camera, if it is on. */
  showCode(text: string): void;
  /** Fingerprints, screen lock, permissions, and how the phone's questions are answered. */
  enrol: typeof enrol;
  openSettings(): void;
  readonly isScreenProtected: boolean;
  /** What the push, attribution and crash services were told: a call's name, then its arguments. */
  readonly reports: unknown[][];
}

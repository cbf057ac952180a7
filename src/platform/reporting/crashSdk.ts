import Instabug, {
  BugReporting,
  InvocationEvent,
  NetworkLogger,
  ReproStepsMode,
  SessionReplay,
  Surveys,
} from 'instabug-reactnative';
import type { Component } from 'react';

/** What the app uses of a service for crash reports and feedback. */
export interface CrashSdk {
  init(token: string): void;
  logEvent(name: string): void;
  /** Opens the service's own screen, where the user writes to support. */
  show(): void;
  /** Masks a view in the screenshots that a report contains. */
  addPrivateView(view: unknown): void;
}

export const crashSdk: CrashSdk = {
  init(token) {
    Instabug.init({ token, invocationEvents: [InvocationEvent.none] });
    // By default the SDK records the screen, the taps (which reveal the PIN) and requests with their tokens.
    // Masking views is not enough: on Android this version cannot find the views of React Native's new
    // architecture.
    Instabug.setTrackUserSteps(false);
    Instabug.setReproStepsConfig({ all: ReproStepsMode.disabled });
    SessionReplay.setEnabled(false);
    NetworkLogger.setEnabled(false);
    BugReporting.setAutoScreenRecordingEnabled(false);
    BugReporting.setViewHierarchyEnabled(false);
    BugReporting.setEnabledAttachmentTypes(false, false, false, false);
    // The service could ask for the phrase in a survey, which the SDK shows over the wallet.
    Surveys.setEnabled(false);
  },
  logEvent: (name) => Instabug.logUserEvent(name),
  show: () => Instabug.show(),
  addPrivateView: (view) => Instabug.addPrivateView(view as Component),
};

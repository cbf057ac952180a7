import Instabug, {
  BugReporting,
  InvocationEvent,
  NetworkLogger,
  ReproStepsMode,
  SessionReplay,
} from 'instabug-reactnative';
import type { Component } from 'react';

/** What the SDK of a crash- and feedback-reporting service does for the app. */
export interface ReportingService {
  init(token: string): void;
  logEvent(name: string): void;
  /** Opens the service's own screen, where the user writes to support. */
  show(): void;
  /** Masks a view in the pictures of the screen that a report carries. */
  addPrivateView(view: unknown): void;
}

export const crashSdk: ReportingService = {
  init(token) {
    Instabug.init({ token, invocationEvents: [InvocationEvent.none] });
    // By itself it records taps, which spell the PIN, requests with their tokens, and the screen.
    // Masking is not enough there: on Android this version cannot find views of the new architecture.
    Instabug.setTrackUserSteps(false);
    Instabug.setReproStepsConfig({ all: ReproStepsMode.disabled });
    SessionReplay.setEnabled(false);
    NetworkLogger.setEnabled(false);
    BugReporting.setAutoScreenRecordingEnabled(false);
    BugReporting.setViewHierarchyEnabled(false);
    BugReporting.setEnabledAttachmentTypes(false, false, false, false);
  },
  logEvent: (name) => Instabug.logUserEvent(name),
  show: () => Instabug.show(),
  addPrivateView: (view) => Instabug.addPrivateView(view as Component),
};

import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, vi } from 'vitest';
import { startSandbox } from '../sandbox/server';
import { bundlePath, FRAME_MS, type Os, startEngine } from './engine';

export const phones: Os[] = ['android', 'ios'];

export const PIN = '123456';

/** How long a step waits for its view. */
const STEP_TIMEOUT_MS = 30_000;
/** The app saves its state within this time. */
const SAVE_TIME_MS = 1000;
/** The buttons of a payment's result ignore touches for less than this time. */
const RESULT_GUARD_MS = 1000;

/** The exports of native/views.js. */
interface Views {
  text(name: string): string;
  props(name: string): Record<string, unknown>;
  press(name: string): void;
  touch(name: string): () => void;
  fire(name: string, event: string, payload: object): void;
}

export type Phone = Awaited<ReturnType<typeof startPhone>>;

/**
 * Starts the app on a phone with a sandbox of its own. A crash, a warning, a logged error or a system
 * dialog fails the test.
 *
 * The methods find a view by its test id, text, label or placeholder, and wait until it appears.
 */
export async function startPhone(os: Os, bundle = bundlePath(os)) {
  const sandbox = await startSandbox();
  const problems = new Set<string>();
  const disk = new Map<string, string>();
  const expectedProblems: RegExp[] = [];
  const report = (problem: string) => {
    if (!expectedProblems.some((text) => text.test(problem))) problems.add(problem);
  };
  const start = () => startEngine({ os, bundle, sandboxOrigin: sandbox.origin, disk, report });
  let engine = start();

  onTestFinished(async () => {
    engine.stop();
    await sandbox.stop();
    if (problems.size > 0) throw new Error([...problems].join('\n'));
  });

  /** Repeats `work` until it throws no error: the view may not be on the screen yet. */
  async function step<Result>(work: (views: Views) => Result): Promise<Result> {
    await wait(FRAME_MS);
    // A problem ends the wait, because the view may never appear after it.
    const done = await vi.waitFor(
      () => problems.size === 0 && { result: work(engine.exportsOf('views')) },
      { timeout: STEP_TIMEOUT_MS, interval: FRAME_MS },
    );
    if (!done) throw new Error('The app has reported a problem.');
    return done.result;
  }

  const phone = {
    os,
    sandbox,
    /** Allows logged errors and system dialogs with this text. */
    expectError: (text: RegExp) => void expectedProblems.push(text),
    text: (name: string) => step((views) => views.text(name)),
    press: (name: string) => step((views) => views.press(name)),
    /** Touches the second view before the first one is released, as people do who type with two thumbs. */
    async pressWithTwoThumbs(first: string, second: string) {
      const releaseFirst = await step((views) => views.touch(first));
      const releaseSecond = await step((views) => views.touch(second));
      releaseFirst();
      releaseSecond();
    },
    type: (name: string, text: string) => phone.fire(name, 'topChange', { text, eventCount: 1 }),
    /** Types and presses in one batch of events, as a slow phone does: React cannot render between the two. */
    typeAndPress: (name: string, text: string, button: string) =>
      step((views) => {
        views.fire(name, 'topChange', { text, eventCount: 1 });
        views.press(button);
      }),
    /** Sends an event to a native view. The event `topMessage` calls the prop `onMessage`. */
    fire: (name: string, event: string, payload: object) =>
      step((views) => views.fire(name, event, payload)),
    /** Returns the props of a native view. */
    props: (name: string) => step((views) => views.props(name)),
    /** Waits until a view appears. */
    waitFor: (name: string) => step((views) => void views.props(name)),
    /** Waits until a view has this text. Without `text` it waits for a view with the text `name`. */
    shows: (name: string, text: string | RegExp = name) =>
      step((views) =>
        typeof text === 'string'
          ? expect(views.text(name)).toBe(text)
          : expect(views.text(name)).toMatch(text),
      ),
    /** Returns the exports of a file in native/modules. They control that fake and show its calls. */
    fake: <Exports>(name: string) => engine.exportsOf<Exports>(`modules/${name}`),

    async enterPin(title = 'Enter Your PIN') {
      await phone.shows('PinCode-Title', title);
      const [first = '', second = '', ...others] = PIN.split('').map(
        (digit) => `PinCode-KeyboardButton-${digit}`,
      );
      await phone.pressWithTwoThumbs(first, second);
      for (const key of others) await phone.press(key);
    },
    /** Logs in from the start screen with a recovery phrase. */
    async logIn(phrase: string) {
      await phone.press('StartScreen-Import_Button');
      await phone.type('mnemonic recovery phrase', phrase);
      await phone.press('WelcomeBack-SubmitButton');
      if (os !== 'android') return;
      await phone.enterPin('Set a PIN');
      await phone.enterPin('Confirm PIN');
    },
    /** Closes a payment's result when its buttons react to touches. Real ones before would not reach them. */
    async closeResult() {
      await phone.waitFor('Result-ReturnButton');
      await wait(RESULT_GUARD_MS);
      await phone.press('Result-ReturnButton');
    },
    /** Creates the screen again without restarting the app, as Android does when the text size changes. */
    async recreateScreen() {
      engine.closeScreen();
      await wait(FRAME_MS);
      engine.openScreen();
    },
    /** Ends the app and starts it again with its stored data. By default it has the time to save its state. */
    async restart(saveTimeMs = SAVE_TIME_MS) {
      await wait(saveTimeMs);
      engine.stop();
      engine = start();
    },
  };
  return phone;
}

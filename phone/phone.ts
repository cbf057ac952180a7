import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, vi } from 'vitest';
import { startSandbox } from '../sandbox/server';
import { bundleOf, FRAME, type Os, startEngine } from './engine';

export const phones: Os[] = ['android', 'ios'];

const PIN = '123456';

/** Milliseconds: for which a step waits for its view, and until the app has saved its state. */
const STEP_TIMEOUT = 30_000;
const SAVED = 1000;

/** What native/views.js exports. */
interface Views {
  text(name: string): string;
  props(name: string): Record<string, unknown>;
  press(name: string): void;
  fire(name: string, event: string, payload: object): void;
}

export type Phone = Awaited<ReturnType<typeof startPhone>>;

/**
 * A phone with the app on it, and a sandbox of its own. A crash, a warning, a logged error or a
 * system dialog fails the test.
 *
 * A view is named by its test id, its text, its label or its placeholder. Each step waits for it.
 */
export async function startPhone(os: Os, bundle = bundleOf(os)) {
  const sandbox = await startSandbox();
  const problems = new Set<string>();
  const disk = new Map<string, string>();
  const expected: RegExp[] = [];
  const report = (problem: string) => {
    if (!expected.some((text) => text.test(problem))) problems.add(problem);
  };
  const start = () => startEngine({ os, bundle, sandboxOrigin: sandbox.origin, disk, report });
  let engine = start();

  onTestFinished(async () => {
    engine.stop();
    await sandbox.stop();
    if (problems.size > 0) throw new Error([...problems].join('\n'));
  });

  async function step<Result>(work: (views: Views) => Result): Promise<Result> {
    await wait(FRAME);
    // After a problem the view may never come.
    const done = await vi.waitFor(
      () => problems.size === 0 && { result: work(engine.exportsOf('views')) },
      { timeout: STEP_TIMEOUT, interval: FRAME },
    );
    if (!done) throw new Error('The app has reported a problem.');
    return done.result;
  }

  const phone = {
    os,
    sandbox,
    /** Logged errors and system dialogs with this text are part of the test. */
    expectError: (text: RegExp) => void expected.push(text),
    text: (name: string) => step((views) => views.text(name)),
    press: (name: string) => step((views) => views.press(name)),
    type: (name: string, text: string) => phone.fire(name, 'topChange', { text, eventCount: 1 }),
    /** Sends the event of a native view: `topMessage` reaches its `onMessage`. */
    fire: (name: string, event: string, payload: object) =>
      step((views) => views.fire(name, event, payload)),
    /** The props that the native half of a view is given. */
    props: (name: string) => step((views) => views.props(name)),
    shows: (name: string, text: string | RegExp = name) =>
      step((views) =>
        typeof text === 'string'
          ? expect(views.text(name)).toBe(text)
          : expect(views.text(name)).toMatch(text),
      ),
    /** The exports of a file of native/modules, to steer that fake or to see what it was asked. */
    fake: <Exports>(name: string) => engine.exportsOf<Exports>(`modules/${name}`),

    async enterPin(title = 'Enter Your PIN') {
      await phone.shows('PinCode-Title', title);
      for (const digit of PIN) await phone.press(`PinCode-KeyboardButton-${digit}`);
    },
    /** From the start screen, with a recovery phrase. */
    async logIn(phrase: string) {
      await phone.press('StartScreen-Import_Button');
      await phone.type('mnemonic recovery phrase', phrase);
      await phone.press('WelcomeBack-SubmitButton');
      if (os !== 'android') return;
      await phone.enterPin('Set a PIN');
      await phone.enterPin('Confirm PIN');
    },
    /** What Android does when the text size or the language changes: the app's code runs on. */
    async rebuildScreen() {
      engine.closeScreen();
      await wait(FRAME);
      engine.openScreen();
    },
    /** Ends the app and starts it again, with what it has stored. */
    async restart() {
      await wait(SAVED);
      engine.stop();
      engine = start();
    },
  };
  return phone;
}

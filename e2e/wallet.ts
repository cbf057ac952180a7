import { writeFile } from 'node:fs/promises';
import path from 'node:path';
import { test as base, expect, type Page } from '@playwright/test';
import type { SandboxControl } from '../sandbox/control';
import { type Sandbox, startSandbox } from '../sandbox/server';
import { servePages } from '../scripts/pages';
import type { Target } from '../src/platform/target';

/** The servers that all tests of one Playwright worker use. */
interface Servers {
  sandbox: Sandbox;
  /** The wallet's origin for each target. */
  origins: Record<Target, string>;
}

/** The errors that the page has reported, and its requests to outside hosts. */
export class PageErrors {
  readonly found: string[] = [];
  private readonly expected: (string | RegExp)[] = [];

  /** Allows errors with this text. */
  expect(text: string | RegExp): void {
    this.expected.push(text);
  }

  unexpected(): string[] {
    return this.found.filter(
      (error) =>
        !this.expected.some((text) =>
          typeof text === 'string' ? error.includes(text) : text.test(error),
        ),
    );
  }
}

interface Options {
  /** The target that the page runs as: `test.use({ target: 'ios' })`. */
  target: Target;
}

interface Fixtures {
  /** Controls the sandbox, which is reset before every test. */
  sandbox: SandboxControl;
  /** The page's errors. The test fails if there is one that was not allowed with `expect`. */
  errors: PageErrors;
  /** Takes a screenshot for people to look at, and attaches it to the test's result. */
  look: (name: string) => Promise<void>;
}

/**
 * A test with a new browser page and a sandbox that has just been reset, so that tests share no state.
 * `page.goto('/')` opens the wallet.
 */
export const test = base.extend<Options & Fixtures, { servers: Servers }>({
  target: ['android', { option: true }],

  servers: [
    // biome-ignore lint/correctness/noEmptyPattern: Playwright reads the names of the fixtures here
    async ({}, use) => {
      const sandbox = await startSandbox();
      const app = process.env.E2E_BUNDLE ?? ''; // set by setup.ts
      const serve = (target: Target) => servePages({ target, settings: sandbox.settings, app });
      const [android, ios, web] = await Promise.all([serve('android'), serve('ios'), serve('web')]);
      await use({
        sandbox,
        origins: { android: android.origin, ios: ios.origin, web: web.origin },
      });
      await Promise.all([android, ios, web, sandbox].map((server) => server.stop()));
    },
    { scope: 'worker' },
  ],

  baseURL: ({ servers, target }, use) => use(servers.origins[target]),

  sandbox: [
    async ({ servers }, use, info) => {
      const { control } = servers.sandbox;
      await control.reset();
      await use(control);
      if (info.status === info.expectedStatus) return;
      const file = info.outputPath('requests.json');
      await writeFile(file, JSON.stringify(await control.requests(), null, 2));
      await info.attach('requests', { path: file });
    },
    { auto: true },
  ],

  errors: [
    async ({ context }, use) => {
      const errors = new PageErrors();
      context.on('console', (message) => {
        if (message.type() !== 'error') return;
        const text = `${message.text()} (${message.location().url})`;
        // A payment goes to all nodes of Norvix, and each but the first reports a duplicate.
        if (!/status of 409 .*push_transaction/.test(text)) errors.found.push(text);
      });
      context.on('weberror', (error) => {
        errors.found.push(String(error.error().stack ?? error.error()));
      });
      context.on('request', (request) => {
        const { protocol, hostname } = new URL(request.url());
        const outside = /^(http|ws)/.test(protocol) && !/^(127\.0\.0\.1|localhost)$/.test(hostname);
        if (outside) errors.found.push(`Request to an outside host: ${request.url()}`);
      });
      await use(errors);
      expect(errors.unexpected(), 'errors that the page reported').toEqual([]);
    },
    { auto: true },
  ],

  look: ({ page, target }, use, info) =>
    use(async (name) => {
      const file = path.join(__dirname, '../dist/screens', target, `${name}.png`);
      await page.screenshot({ path: file });
      await info.attach(name, { path: file, contentType: 'image/png' });
    }),
});

/** Returns all items of the page's local storage. */
export const storageOf = (page: Page): Promise<Record<string, string>> =>
  page.evaluate(() => ({ ...localStorage }));

export { expect };

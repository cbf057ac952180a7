import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { browserBundle, exportWeb, root } from './bundle';

interface Result {
  ok: boolean;
  output?: string;
  /** The numbers of passed and failed tests, if the check runs any. */
  passed?: number;
  failed?: number;
  /** The number of tests that passed only at the retry. */
  flaky?: number;
}

const reports = mkdtempSync(path.join(tmpdir(), 'wallet-tests-'));

const colours = process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' };

/** Runs a tool of node_modules/.bin. */
const run = (tool: string, args: string[], env: Record<string, string> = {}): Promise<Result> =>
  new Promise((resolve, reject) => {
    const child = spawn(path.join(root, 'node_modules/.bin', tool), args, {
      cwd: root,
      env: { ...process.env, ...colours, ...env },
      shell: process.platform === 'win32',
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) {
      stream.setEncoding('utf8').on('data', (text) => {
        output += text;
      });
    }
    child.on('error', reject);
    child.on('close', (code) => resolve({ ok: code === 0, output }));
  });

/** Runs a test runner that writes its results to a file. If there is no file, the runner could not start. */
async function runTests(
  tool: string,
  args: (reportFile: string) => string[],
  counts: (report: never) => Pick<Result, 'passed' | 'failed' | 'flaky'>,
): Promise<Result> {
  const file = path.join(reports, `${randomUUID()}.json`);
  const result = await run(tool, args(file), { PLAYWRIGHT_JSON_OUTPUT_FILE: file });
  if (!existsSync(file)) return { ...result, ok: false };
  return { ...result, ...counts(JSON.parse(readFileSync(file, 'utf8')) as never) };
}

const vitest = (...args: string[]) =>
  runTests(
    'vitest',
    (file) => ['run', ...args, '--reporter=dot', '--reporter=json', `--outputFile.json=${file}`],
    (report: { numPassedTests: number; numFailedTests: number }) => ({
      passed: report.numPassedTests,
      failed: report.numFailedTests,
    }),
  );

const browserTests = () =>
  runTests(
    'playwright',
    () => ['test', '-c', 'e2e', '--reporter=dot,json', '--retries=1'],
    ({ stats }: { stats: { expected: number; unexpected: number; flaky: number } }) => ({
      passed: stats.expected + stats.flaky,
      flaky: stats.flaky,
      failed: stats.unexpected,
    }),
  );

const succeedsUnlessItThrows = (work: () => Promise<unknown>) => () =>
  work().then(() => ({ ok: true }));

/** The checks of a stage run in parallel. The browser tests run alone, since they depend on timing. */
const stages: Record<string, () => Promise<Result>>[] = [
  {
    types: () => run('tsc', ['--noEmit', '--pretty', 'false']),
    borders: () => run('tsx', ['scripts/checkBorders.ts']),
    'lint and format': () => run('biome', ['ci', '--colors=off', '--reporter=concise']),
    'unused code': () => run('knip', ['--no-progress']),
    'browser bundles': succeedsUnlessItThrows(() =>
      Promise.all([browserBundle(), browserBundle('kit')]),
    ),
  },
  {
    'unit and sandbox tests': () => vitest(),
    'production web build': succeedsUnlessItThrows(exportWeb),
    'Android and iOS bundles': () => vitest('-c', 'phone/vitest.config.mts'),
  },
  { 'browser tests': browserTests },
];

async function check(
  name: string,
  work: () => Promise<Result>,
): Promise<Result & { name: string }> {
  const start = Date.now();
  const result = await work().catch((error) => ({ ok: false, output: String(error.stack) }));
  const seconds = ((Date.now() - start) / 1000).toFixed(1);
  const count = 'passed' in result ? `   ${result.passed} passed` : '';
  console.log(`${result.ok ? '✓' : '✗'} ${name.padEnd(26)}${seconds.padStart(6)} s${count}`);
  return { name, ...result };
}

async function runChecks() {
  const results = [];
  for (const stage of stages) {
    results.push(...(await Promise.all(Object.entries(stage).map((entry) => check(...entry)))));
  }
  rmSync(reports, { recursive: true });

  // A test that passes only at the retry has found a race, perhaps one in the app, so its output is shown.
  for (const { name, output, ok, flaky } of results) {
    if (ok && flaky) console.log(`\n━━━ ${name}: ${flaky} passed only at the retry ━━━\n${output}`);
  }
  const failures = results.filter(({ ok }) => !ok);
  for (const { name, output } of failures) console.log(`\n━━━ ${name} ━━━\n${output}`);
  if (failures.length > 0) console.log(`\nFailed: ${failures.map(({ name }) => name).join(', ')}`);

  const passed = results.reduce((sum, result) => sum + (result.passed ?? 0), 0);
  // A failed check without tests counts as one failure.
  const failed = failures.reduce((sum, result) => sum + (result.failed || 1), 0);
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exitCode = failures.length > 0 ? 1 : 0;
}

runChecks();

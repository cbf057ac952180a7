/*
 * Drives a running sandbox through its control and checks the effects on the status service. The
 * steps share the sandbox's state, so their order matters.
 */
import { expect, test } from 'vitest';
import { SandboxControl } from './control';

const explorerUrl = globalThis.walletPage?.settings.explorerApi ?? '';
const origin = new URL(explorerUrl).origin;
const control = new SandboxControl(origin);
const status = () => fetch(`${origin}/status`);

test('the control makes services fail, resets them, moves the clock and returns the requests', async () => {
  // This sandbox has a port of its own, and not the one of `npm start`.
  expect(explorerUrl).not.toContain(':4100');
  expect((await status()).status).toBe(200);

  // `times: 1` limits the fault to one request: the first gets 503, the next 200 again.
  await control.fault('status', { status: 503, body: 'down', times: 1 });
  expect((await status()).status).toBe(503);
  expect((await status()).status).toBe(200);

  await control.fault('stat*', { truncate: true });
  await expect(status().then((response) => response.json())).rejects.toThrow();
  await expect(control.fault('nobody', null)).rejects.toThrow('no service "nobody"');

  // Ends the truncation, which has no `times`, and empties the request log, so the last check
  // finds exactly one request.
  await control.reset();
  await control.advance(86_400_000);
  const { time } = await (await status()).json();
  // The clock moved by 86,400 seconds; the check leaves 400 of them as a margin.
  expect(new Date(time).getTime() - Date.now()).toBeGreaterThan(86_000_000);
  expect(await control.requests()).toMatchObject([{ service: 'status', status: 200 }]);
});

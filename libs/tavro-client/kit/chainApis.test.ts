/*
 * Checks how the chain APIs cope with floods of useless outputs and with requests that get no
 * response. The output tests replace `callMethod`, so the filtering and parsing behind it run on
 * hex strings that `write` encodes. The last test replaces `fetch` instead, so that `callMethod`
 * itself runs.
 */
import { TimeoutError } from '@libs/http/fetchWithTimeout';
import { expect, test, vi } from 'vitest';
import { AvalancheCore } from '../core';
import { AVMAPI, PlatformVMAPI } from './chainApis';
import { transferOutput, utxoFormat } from './formats';
import { OutputType } from './types';

const fee = 1_000_000n;
const asset = 'a'.repeat(64);

/** Returns the amounts of the outputs that remain of a node's response. */
async function read(utxos: string[]) {
  const chain = new AVMAPI(new AvalancheCore(), AVMAPI.defaultPath);
  // `readOutputs` passes both values to its filter, so they must be set before the call.
  Object.assign(chain, { assetID: asset, fee });
  vi.spyOn(chain, 'callMethod').mockResolvedValue({ utxos, used: [] });
  const found = await chain.getUTXOs([]);
  return found.utxos.map(({ output }) => 'amount' in output && output.amount);
}

function write(amount: bigint, { assetID = asset, lock = 0n, owners = ['c'.repeat(40)] } = {}) {
  const free = { ...transferOutput(assetID, amount, ''), addresses: owners };
  // A `lock` of 0n is falsy and gives a plain transfer output.
  const locked = { ...free, kind: OutputType.STAKEABLE_LOCK, stakeableLocktime: lock };
  return utxoFormat.write({ txID: 'd'.repeat(64), index: 0, output: lock ? locked : free });
}

test.each([
  ['100,000 tiny or worthless outputs', 100_000, 1],
  ['200 outputs with 3000 owners each', 200, 3000],
])('%s of a stranger are not decoded, but the wallet’s own are', async (_, count, ownerCount) => {
  const owners = Array.from({ length: ownerCount }, (_, n) => n.toString(16).padStart(40, '0'));
  // Each kind is useless for another reason: one unit below the fee, locked until 2^40 seconds, or
  // a huge amount of another asset.
  const spam = [
    write(fee - 1n, { owners }),
    write(1n, { owners, lock: 2n ** 40n }),
    write(2n ** 60n, { owners, assetID: 'b'.repeat(64) }),
  ];
  const sent = Array.from({ length: count }, (_, n) => spam[n % spam.length] ?? '');
  // These are the limits: exactly the fee is kept, and so is a lock that ended one second after
  // the start of 1970.
  const own = [write(fee), write(7n * fee, { lock: 1n })];
  expect(await read([...sent, ...own])).toEqual([fee, 7n * fee]);
});

test('a few tiny outputs belong to the balance', async () => {
  // The 1n is below the fee, yet it stays, unlike in the floods above.
  expect(await read([write(1n), write(fee)])).toEqual([1n, fee]);
});

test('a million outputs that are none do not freeze the app when the stake is read', async () => {
  const chain = new PlatformVMAPI(new AvalancheCore(), PlatformVMAPI.defaultPath);
  vi.spyOn(chain, 'callMethod').mockResolvedValue({ utxos: Array(1_000_000).fill(0) });
  const start = performance.now();
  expect(await chain.getStake([])).toEqual([]);
  expect(performance.now() - start).toBeLessThan(1000);
});

// A broadcast is sent once, because the node may have executed it although no response came.
test.each([
  ['a read', 'getTxStatus', new TypeError('Failed to fetch'), 2],
  ['a read that takes too long', 'getTxStatus', new TimeoutError(), 1],
  ['a broadcast', 'submitTx', new TypeError('Failed to fetch'), 1],
])('%s without a response is sent as often as is safe', async (_, method, error, times) => {
  const send = vi.spyOn(globalThis, 'fetch').mockRejectedValue(error);
  const chain = new AVMAPI(new AvalancheCore(), AVMAPI.defaultPath);
  await expect(chain.callMethod(method)).rejects.toThrow('cannot be reached');
  expect(send).toHaveBeenCalledTimes(times);
  send.mockRestore();
});

import { execFile } from 'node:child_process';
import path from 'node:path';
import { promisify } from 'node:util';
import { addressOfPublicKey, formatAddress } from '@libs/tavro-client/kit/addresses';
import { MainnetConfig, setNetworkAsync } from '@libs/tavro-client/kit/network';
import { KeyTree, TAVRO_ACCOUNT_PATH } from '@libs/tavro-client/kit/phrase';
import { setTavroAddresses } from '@libs/tavro-client/networkParameters';
import { build } from 'esbuild';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import type { Task, Times } from './openTavro';

const PHRASE = `${'abandon '.repeat(23)}art`;
const USED = 100;
const RUNS = 5;
const BUNDLE = path.join(__dirname, '../../dist/bench/openTavro.js');

/** The medians of several fresh processes. */
async function measure(task: Task): Promise<Times> {
  const runs: Times[] = [];
  for (let run = 0; run < RUNS; run++) {
    const { stdout } = await promisify(execFile)(process.execPath, [BUNDLE, JSON.stringify(task)]);
    runs.push(JSON.parse(stdout));
  }
  const median = (name: keyof Times) =>
    runs.map((times) => times[name]).sort((a, b) => a - b)[Math.floor(RUNS / 2)] ?? 0;
  return { first: median('first'), later: median('later'), longestPause: median('longestPause') };
}

export default async function tavroOpen(): Promise<Figure> {
  // Unbundled, the seed takes forty times as long, and any opening looks fast beside it.
  const entryPoints = [path.join(__dirname, 'openTavro.ts')];
  await build({ entryPoints, outfile: BUNDLE, bundle: true, platform: 'node' });

  const { settings, control, stop } = await startSandbox();
  try {
    setTavroAddresses(settings.tavro);
    const { hrp } = await setNetworkAsync(MainnetConfig);
    const branch = new KeyTree(PHRASE).nodeAt(`${TAVRO_ACCOUNT_PATH}/0`);
    const used = Array.from({ length: USED }, (_, i) =>
      formatAddress('X', hrp, addressOfPublicKey(branch.deriveChild(i).publicKey as Uint8Array)),
    );
    await control.world('tavro.fund', 'tavro', used, '1');

    const task = { phrase: PHRASE, addresses: settings.tavro, balance: USED };
    const open = await measure({ ...task, work: 'open' });
    const seed = await measure({ ...task, work: 'seed' });
    const later = `warm ${open.later.toFixed(0)} ms, ratio ${(open.later / seed.later).toFixed(1)}`;
    const pause = `its scan blocks at most ${open.longestPause.toFixed(0)} ms`;
    return {
      name: `First opening of a Tavro phrase with ${USED} used addresses (${later}; ${pause})`,
      value: open.first,
      unit: 'ms',
      beside: { name: 'First bare derivation of the seed', value: seed.first },
    };
  } finally {
    await stop();
  }
}

import { execFile } from 'node:child_process';
import path from 'node:path';
import { promisify } from 'node:util';
import { median } from '@libs/bridge/median';
import { addressOfPublicKey, formatAddress } from '@libs/tavro-client/kit/addresses';
import { MainnetConfig, setNetworkAsync } from '@libs/tavro-client/kit/network';
import { KeyTree, TAVRO_ACCOUNT_PATH } from '@libs/tavro-client/kit/phrase';
import { setTavroSettings } from '@libs/tavro-client/networkParameters';
import { build } from 'esbuild';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import type { Task, Times } from './tavroOpenProcess';

const PHRASE = `${'abandon '.repeat(23)}art`;
const USED_ADDRESSES = 100;
const RUNS = 15;
const BUNDLE = path.join(__dirname, '../../dist/bench/tavroOpenProcess.js');

async function runInNewProcess(task: Task): Promise<Times> {
  const { stdout } = await promisify(execFile)(process.execPath, [BUNDLE, JSON.stringify(task)]);
  return JSON.parse(stdout);
}

function medians(runs: Times[]): Times {
  const of = (name: keyof Times) => median(runs.map((times) => times[name]));
  return { first: of('first'), later: of('later'), longestPause: of('longestPause') };
}

export default async function tavroOpen(): Promise<Figure> {
  // Without bundling, deriving the seed takes forty times as long, and any opening would look fast in comparison.
  const entryPoints = [path.join(__dirname, 'tavroOpenProcess.ts')];
  await build({ entryPoints, outfile: BUNDLE, bundle: true, platform: 'node' });

  const { settings, control, stop } = await startSandbox();
  try {
    setTavroSettings(settings.tavro);
    const { hrp } = await setNetworkAsync(MainnetConfig);
    const branch = new KeyTree(PHRASE).nodeAt(`${TAVRO_ACCOUNT_PATH}/0`);
    const usedAddresses = Array.from({ length: USED_ADDRESSES }, (_, i) =>
      formatAddress('X', hrp, addressOfPublicKey(branch.deriveChild(i).publicKey as Uint8Array)),
    );
    await control.run('tavro.fund', 'tavro', usedAddresses, '1');

    const task = { phrase: PHRASE, settings: settings.tavro, balance: USED_ADDRESSES };
    const runs = { open: [] as Times[], seed: [] as Times[] };
    // The two kinds of work alternate, so that other load on the machine affects both alike.
    for (let run = 0; run < RUNS; run++) {
      for (const work of ['open', 'seed'] as const)
        runs[work].push(await runInNewProcess({ ...task, work }));
    }
    const open = medians(runs.open);
    const seed = medians(runs.seed);
    const laterOpenings = `later ones ${open.later.toFixed(0)} ms, ratio ${(open.later / seed.later).toFixed(1)}`;
    const longestPause = `the scan blocks the thread for at most ${open.longestPause.toFixed(0)} ms`;
    return {
      name: `First opening of a Tavro phrase with ${USED_ADDRESSES} used addresses (${laterOpenings}; ${longestPause})`,
      value: open.first,
      unit: 'ms',
      reference: { name: 'First derivation of the seed alone', value: seed.first },
    };
  } finally {
    await stop();
  }
}

import { monitorEventLoopDelay } from 'node:perf_hooks';
import { MnemonicWallet } from '@libs/tavro-client/kit/mnemonicWallet';
import { MainnetConfig, setNetworkAsync } from '@libs/tavro-client/kit/network';
import { setTavroSettings, type TavroSettings } from '@libs/tavro-client/networkParameters';
import { mnemonicToSeedSync } from '@scure/bip39';
import { medianTime } from './medianTime';

// tavroOpen.figure.ts runs this file in a new process for each measurement. The first opening in a process
// is slower than later ones, and in the app every opening is a first one.

/** Derives the seed of a phrase, or opens its wallet. */
export interface Task {
  work: 'seed' | 'open';
  phrase: string;
  settings: TavroSettings;
  balance: number;
}

/** All times are in milliseconds. */
export interface Times {
  first: number;
  later: number;
  longestPause: number;
}

async function measure({ work, phrase, settings, balance }: Task): Promise<Times> {
  setTavroSettings(settings);
  // This request makes Node load its HTTP client before the measurement.
  await (await setNetworkAsync(MainnetConfig)).P.getCurrentSupply();
  const pauses = monitorEventLoopDelay({ resolution: 1 });

  async function open() {
    const wallet = MnemonicWallet.fromMnemonic(phrase);
    pauses.enable();
    await wallet.resetHdIndices(); // This scans the chains for used addresses.
    pauses.disable();
    if (wallet.getAvaxBalance().X.unlocked.toNumber() !== balance)
      throw new Error('The balance is not complete.');
  }
  const run = work === 'open' ? open : () => mnemonicToSeedSync(phrase);

  const start = performance.now();
  await run();
  const first = performance.now() - start;
  const longestPause = pauses.max / 1e6;
  return { first, longestPause, later: await medianTime(run) };
}

measure(JSON.parse(process.argv[2] ?? '')).then((times) => console.log(JSON.stringify(times)));

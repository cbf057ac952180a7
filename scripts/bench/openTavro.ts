/*
 * Times one piece of work on a Tavro wallet, first cold and then repeated: deriving the seed from
 * a phrase, or finding the addresses in use and their balance. The task arrives as JSON in the
 * first argument, and the times leave as JSON on the standard output.
 */
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { MnemonicWallet } from '@libs/tavro-client/kit/mnemonicWallet';
import { MainnetConfig, setNetworkAsync } from '@libs/tavro-client/kit/network';
import { setTavroAddresses } from '@libs/tavro-client/networkParameters';
import { mnemonicToSeedSync } from '@scure/bip39';
import { medianTime } from './medianTime';

// Run bundled by tavroOpen.figure.ts, in a process of its own: as the app does it, once and cold.

export interface Task {
  work: 'seed' | 'open';
  phrase: string;
  addresses: Parameters<typeof setTavroAddresses>[0];
  balance: number;
}

/** Milliseconds. */
export interface Times {
  first: number;
  later: number;
  longestPause: number;
}

async function measure({ work, phrase, addresses, balance }: Task): Promise<Times> {
  setTavroAddresses(addresses);
  // Node loads its HTTP client at the first request.
  await (await setNetworkAsync(MainnetConfig)).P.getCurrentSupply();
  // Records the delays of the event loop, but only while `open` has it enabled. The work `seed`
  // therefore records none.
  const pauses = monitorEventLoopDelay({ resolution: 1 });

  async function open() {
    const wallet = MnemonicWallet.fromMnemonic(phrase);
    pauses.enable();
    await wallet.resetHdIndices();
    pauses.disable();
    if (wallet.getAvaxBalance().X.unlocked.toNumber() !== balance)
      throw new Error('Not all was found.');
  }
  const run = work === 'open' ? open : () => mnemonicToSeedSync(phrase);

  const start = performance.now();
  await run();
  // The longest pause is read before `medianTime` runs, because the repeated runs add to the same
  // record. It is in nanoseconds, hence the division.
  const [first, longestPause] = [performance.now() - start, pauses.max / 1e6];
  return { first, longestPause, later: await medianTime(run) };
}

measure(JSON.parse(process.argv[2] ?? '')).then((times) => console.log(JSON.stringify(times)));

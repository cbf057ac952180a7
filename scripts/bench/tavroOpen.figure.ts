import { monitorEventLoopDelay } from 'node:perf_hooks';
import { formatAddress } from '@libs/tavro-client/kit/addresses';
import { HDNode } from '@libs/tavro-client/kit/hdNode';
import { MnemonicWallet } from '@libs/tavro-client/kit/mnemonicWallet';
import { MainnetConfig, setNetworkAsync } from '@libs/tavro-client/kit/network';
import { KeyTree, TAVRO_ACCOUNT_PATH } from '@libs/tavro-client/kit/phrase';
import { setTavroAddresses } from '@libs/tavro-client/networkParameters';
import { mnemonicToSeedSync } from '@scure/bip39';
import { startSandbox } from '../../sandbox/server';
import type { Figure } from '../bench';
import { medianTime } from './medianTime';

const PHRASE = `${'abandon '.repeat(23)}art`;
const USED = 100;

export default async function tavroOpen(): Promise<Figure> {
  const { settings, control, stop } = await startSandbox();
  try {
    setTavroAddresses(settings.tavro);
    const { hrp } = await setNetworkAsync(MainnetConfig);
    const branch = new HDNode(new KeyTree(PHRASE).nodeAt(`${TAVRO_ACCOUNT_PATH}/0`));
    const used = Array.from({ length: USED }, (_, i) =>
      formatAddress('X', hrp, branch.addressAt(i)),
    );
    await control.world('tavro.fund', 'tavro', used, '1');

    // The seed is left out of the pauses: phones derive it natively.
    const pauses = monitorEventLoopDelay({ resolution: 1 });
    const scanned = MnemonicWallet.fromMnemonic(PHRASE);
    pauses.enable();
    await scanned.resetHdIndices();
    pauses.disable();
    if (scanned.getAvaxBalance().X.unlocked.toNumber() !== USED)
      throw new Error('Not all was found.');

    const longest = Math.round(pauses.max / 1e6);
    return {
      name: `Opening a Tavro phrase with ${USED} used addresses (its scan blocks at most ${longest} ms)`,
      value: await medianTime(() => MnemonicWallet.fromMnemonic(PHRASE).resetHdIndices()),
      unit: 'ms',
      beside: {
        name: 'One bare derivation of the seed',
        value: await medianTime(() => mnemonicToSeedSync(PHRASE)),
      },
    };
  } finally {
    await stop();
  }
}

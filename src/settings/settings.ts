import { setChainSettings } from '@libs/chain-constants/chainSettings';
import { setTavroSettings } from '@libs/tavro-client/networkParameters';
import { source } from './source';

/** Every URL, id and salt of this build. No other file of the app contains one. */
export const settings: WalletSettings = source;

setChainSettings(settings);
setTavroSettings(settings.tavro);

import { setChainAddresses } from '@libs/chain-constants/addresses';
import { setTavroAddresses } from '@libs/tavro-client/networkParameters';
import { source } from './source';

/** Every URL, id and salt of this build. No other file of the app contains one. */
export const settings: WalletSettings = source;

setChainAddresses(settings);
setTavroAddresses(settings.tavro);

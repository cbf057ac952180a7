import { setChainAddresses } from '@libs/chain-constants/addresses';
import { setTavroAddresses } from '@libs/tavro-client/networkParameters';
import { source } from './source';

/** Every remote address, id and salt of this build. Nothing else in the app holds one. */
export const settings: WalletSettings = source;

setChainAddresses(settings);
setTavroAddresses(settings.tavro);

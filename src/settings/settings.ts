import { setChainAddresses } from '@libs/chain-constants/addresses';
import { source } from './source';

/** Every remote address, id and salt of this build. Nothing else in the app holds one. */
export const settings: WalletSettings = source;

setChainAddresses(settings);

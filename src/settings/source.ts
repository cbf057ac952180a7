// Metro puts the file chosen for this build in the place of this one (metro.config.js).
import bundled from '../../settings/sandbox.json';

export const source: WalletSettings = bundled;

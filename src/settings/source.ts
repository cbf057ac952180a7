// metro.config.js replaces the imported file by the settings that were chosen for this build.
import bundled from '../../settings/sandbox.json';

export const source: WalletSettings = bundled;

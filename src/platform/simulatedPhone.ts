import * as preview from './preview/device';

// The web build for users contains an empty module in place of the simulated phone (metro.config.js),
// so that no page can switch it to a phone preview.
const startDevice: typeof preview.startPreviewDevice | undefined = preview.startPreviewDevice;
const target = globalThis.walletPage?.target ?? 'web';

/** The simulated phone on which the app runs in the browser, or undefined on the web target. */
export const simulatedPhone = target === 'web' ? undefined : startDevice?.(target);

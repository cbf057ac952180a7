import * as preview from './preview/device';

// The page that loads the bundle chooses the target through `walletPage`. The web build for users contains an
// empty module in place of the simulated phone (metro.config.js), so that no page can turn it into a phone.
const startDevice: typeof preview.startPreviewDevice | undefined = preview.startPreviewDevice;
const target = globalThis.walletPage?.target ?? 'web';

/** The simulated phone on which the app runs in the browser, or undefined on the web target. */
export const simulatedPhone = target === 'web' ? undefined : startDevice?.(target);

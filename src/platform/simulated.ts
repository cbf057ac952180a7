import * as preview from './preview/device';

// Production builds of the web target carry an empty module in place of the simulated phone
// (metro.config.js), so that no page can turn them into a phone.
const startDevice: typeof preview.startPreviewDevice | undefined = preview.startPreviewDevice;
const target = globalThis.walletPage?.target ?? 'web';

/** The simulated phone that the browser bundle runs on, if the page is a phone preview. */
export const simulated = target === 'web' ? undefined : startDevice?.(target);

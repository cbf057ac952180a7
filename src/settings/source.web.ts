// One browser build serves every set of settings: the page provides them through page.js.
if (!globalThis.walletPage) throw new Error('The page came without settings (page.js).');

export const source: WalletSettings = globalThis.walletPage.settings;

export const APP_NAME = 'Tolvane';
/** The name that linked sites are told. */
export const WALLET_NAME = 'Tolvane Wallet';
export const PAGE_TITLE = 'Tolvane';

// Entries of a page that the NFT services return
export const NFT_TEMPLATES_LOAD_LIMIT = 100;
export const NFT_ACTIVITY_LOAD_LIMIT = 20;
export const TEMPLATE_ASSETS_LIMIT = 50;

// Entries that are added to a list on screen at once
export const NFT_COLLECTIONS_LOAD_LIMIT = 10;
export const NFT_TEMPLATES_DISPLAY_LIMIT = 10;

// Entries of one page that the NFT services are asked for
export const NFT_TEMPLATES_LOAD_LIMIT = 100;
export const NFT_ACTIVITY_LOAD_LIMIT = 20;
export const TEMPLATE_ASSETS_LIMIT = 50;

// Entries that a list on screen grows by
export const NFT_COLLECTIONS_LOAD_LIMIT = 10;
export const NFT_TEMPLATES_DISPLAY_LIMIT = 10;

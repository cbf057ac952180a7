// The numbers of entries on one page of the NFT services
export const NFT_TEMPLATES_LOAD_LIMIT = 100;
export const NFT_ACTIVITY_LOAD_LIMIT = 20;
export const TEMPLATE_ASSETS_LIMIT = 50;

// The numbers of entries by which a list on screen grows when the user scrolls
export const NFT_COLLECTIONS_LOAD_LIMIT = 10;
export const NFT_TEMPLATES_DISPLAY_LIMIT = 10;

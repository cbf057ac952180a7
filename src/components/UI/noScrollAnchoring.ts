/**
 * The value for a FlashList's `maintainVisibleContentPosition`. By default the list keeps a visible row
 * in place, so after a search, or when the rows are sorted differently, it would scroll with that row
 * and hide the first ones.
 */
export const noScrollAnchoring = { disabled: true };

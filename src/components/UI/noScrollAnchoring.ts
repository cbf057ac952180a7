/**
 * For a FlashList's `maintainVisibleContentPosition`. By itself it holds on to a row in view, so after
 * a search or in a new order it would follow that row and hide the first ones.
 */
export const noScrollAnchoring = { disabled: true };

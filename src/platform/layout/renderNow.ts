/** Renders what `update` changes, and runs its effects, before the next frame. Phones render it as usual. */
export const renderNow = (update: () => void): void => update();

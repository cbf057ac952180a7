/** Renders what `update` changes, and runs its effects, with no frame between. Phones do not hurry. */
export const renderNow = (update: () => void): void => update();

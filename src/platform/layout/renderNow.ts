/**
 * Calls `update`, which changes React state. In the browser the new state is already rendered when this
 * returns; on phones React renders it later, as usual.
 */
export const renderNow = (update: () => void): void => update();

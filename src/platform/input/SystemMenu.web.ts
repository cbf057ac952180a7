/** A browser has none, and neither has the simulated iPhone. */
export const SystemMenu = undefined;

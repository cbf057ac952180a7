/** Neither browsers nor the simulated iPhone have a system menu. */
export const SystemMenu = undefined;

/** Whether the browser has a mouse, and so probably no on-screen keyboard. */
export const isComputer = matchMedia('(hover: hover)').matches;

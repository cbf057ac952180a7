/** Whether the browser has a mouse, and so probably no on-screen keyboard. Samsung's phones claim to hover, too. */
export const isComputer = matchMedia('(hover: hover) and (pointer: fine)').matches;

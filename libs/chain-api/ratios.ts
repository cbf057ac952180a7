/**
 * Divides and multiplies as plain floating-point numbers; dividing by zero gives Infinity or NaN,
 * not an exception.
 */
export const divide = (a: number, b: number): number => a / b;

export const multiply = (a: number, b: number): number => a * b;

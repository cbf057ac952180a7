/*
 * Gives the sealing code the browser's own WebCrypto, typed as `Subtle`.
 */
import type { Subtle } from './subtle';

export const subtle: Subtle = crypto.subtle;

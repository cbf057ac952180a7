/*
 * Hands the handler to the simulation; without one, the returned function does nothing.
 */
import type { BackButtonHandler } from './backButton';
import { simulated } from './simulated';

export const onBackButton = (handler: BackButtonHandler): (() => void) =>
  simulated?.backButton.onPress(handler) ?? (() => {});

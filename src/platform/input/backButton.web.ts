import { simulated } from '../simulated';
import type { BackButtonHandler } from './backButton';

export const onBackButton = (handler: BackButtonHandler): (() => void) =>
  simulated?.backButton.onPress(handler) ?? (() => {});

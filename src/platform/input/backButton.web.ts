import { simulatedPhone } from '../simulatedPhone';
import type { BackButtonHandler } from './backButton';

export const onBackButton = (handler: BackButtonHandler): (() => void) =>
  simulatedPhone?.backButton.onPress(handler) ?? (() => {});

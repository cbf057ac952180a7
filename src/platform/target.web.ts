import { simulatedPhone } from './simulatedPhone';
import type { Target } from './target';

export const target: Target = simulatedPhone?.target ?? 'web';

export const inBrowser: boolean = true;

export const androidApiLevel: number = simulatedPhone?.androidApiLevel ?? 0;

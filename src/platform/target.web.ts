import { simulated } from './simulated';
import type { Target } from './target';

export const target: Target = simulated?.target ?? 'web';

export const inBrowser: boolean = true;

export const androidApiLevel: number = simulated?.androidApiLevel ?? 0;

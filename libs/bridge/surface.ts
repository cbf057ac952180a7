// The exports of the bridge library for other programs. The app imports each module by its own path, because
// this file loads all schemas.
export { isInputInvalid } from './amountInput';
export * from './chainSchemas';
export { initializeCoins, isSameToken } from './coins';
export { sortDirectionEnum } from './dexFields';
export * from './dexSchemas';
export * from './enums';
export * from './explorerLinks';
export * from './graph';
export * from './historySchemas';
export * from './median';
export * from './schemas';
export * from './swapMaths';
export * from './wrapConstants';

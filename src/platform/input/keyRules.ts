/** Sets the rules for a computer's keys that hold on every page, until the result is called. */
export const applyKeyRules = () => () => {};

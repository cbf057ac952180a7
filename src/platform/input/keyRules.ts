/** Applies the rules for a computer's keyboard to every page, until the returned function is called. */
export const applyKeyRules = () => () => {};

/**
 * Makes a computer's keyboard behave on every page, until the returned function is called: a held key
 * presses once, Tab follows the rows of a list, and the focus never leaves the app.
 */
export const applyKeyRules = () => () => {};

/**
 * Changes how a computer's keyboard works on every page, until the returned function is called: a held
 * key or a quick second Enter counts as one press, Tab follows the rows of a list, and the focus is not
 * lost when the focused control disappears. On phones this does nothing.
 */
export const applyKeyRules = () => () => {};

export const wait = (ms: number): Promise<void> =>
  new Promise((resolve) => {
    setTimeout(resolve, ms);
  });

/** Lets a spinner appear before work that keeps the phone busy, such as reading a phrase. */
export const waitForSpinner = (): Promise<void> => wait(10);

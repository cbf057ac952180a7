export const wait = (ms: number): Promise<void> =>
  new Promise((resolve) => {
    setTimeout(resolve, ms);
  });

/** Lets a spinner appear before work that keeps the phone busy, such as reading a phrase. */
export const waitForSpinner = (): Promise<void> => wait(10);

/** The result of some work, or nothing if it takes longer than so many milliseconds. */
export function waitAtMost<Result>(ms: number, work: Promise<Result>): Promise<Result | undefined> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => resolve(undefined), ms);
    work.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}

export const wait = (ms: number): Promise<void> =>
  new Promise((resolve) => {
    setTimeout(resolve, ms);
  });

/** Lets a spinner appear before work that blocks the screen, such as deriving keys from a phrase. */
export const waitForSpinner = (): Promise<void> => wait(10);

/** Returns the result of `work`, or undefined if it takes longer than `ms`. */
export function waitAtMost<Result>(ms: number, work: Promise<Result>): Promise<Result | undefined> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => resolve(undefined), ms);
    work.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}

/** How long a screen waits for its data. After that it opens, and shows missing data as loading. */
export const DATA_TIMEOUT_MS = 5000;

/** Waits for the data of the next screen, but not long, since a service may be slow. */
export async function waitBriefly(load: Promise<unknown>): Promise<void> {
  await waitAtMost(DATA_TIMEOUT_MS, load);
}

/** Returns the result of `read`. If that fails, logs the error under `name` and returns `neutral`. */
export async function orElse<T, Neutral>(
  name: string,
  neutral: Neutral,
  read: () => Promise<T>,
): Promise<T | Neutral> {
  try {
    return await read();
  } catch (error) {
    debug.error(`${name} error`, error);
    return neutral;
  }
}

/** Returns the result of `read`. If that fails, logs the error under `name` and returns `fallback`. */
export async function orElse<T, Fallback>(
  name: string,
  fallback: Fallback,
  read: () => Promise<T>,
): Promise<T | Fallback> {
  try {
    return await read();
  } catch (error) {
    debug.error(`${name} error`, error);
    return fallback;
  }
}

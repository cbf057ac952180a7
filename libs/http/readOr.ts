/**
 * Returns the result of `read`. If that fails, logs `text` with the error and returns `fallback`. Use this
 * only for data that are displayed, never for data that will be signed.
 */
export async function readOr<Result, Fallback>(
  fallback: Fallback,
  text: string,
  read: () => Promise<Result>,
): Promise<Result | Fallback> {
  try {
    return await read();
  } catch (error) {
    debug.error(text, error);
    return fallback;
  }
}

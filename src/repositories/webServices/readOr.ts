import { getErrorMessage } from '@/lib/errors';

/**
 * Returns the result of `read`. If that fails, logs the error with the given text and returns `fallback`. Use
 * this only for data that are displayed.
 */
export async function readOr<Result, Fallback>(
  fallback: Fallback,
  text: string,
  read: () => Promise<Result>,
): Promise<Result | Fallback> {
  try {
    return await read();
  } catch (error) {
    debug.error(text, getErrorMessage(error));
    return fallback;
  }
}

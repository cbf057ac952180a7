/** The result of a read; when it fails, the failure is logged under `name` and `neutral` given. */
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

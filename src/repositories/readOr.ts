import { getErrorMessage } from '@/lib/errors';

/**
 * For what is only looked at: a read that fails is logged under the given text, and the given value
 * stands in for its answer.
 */
export async function readOr<Answer, Neutral>(
  neutral: Neutral,
  text: string,
  read: () => Promise<Answer>,
): Promise<Answer | Neutral> {
  try {
    return await read();
  } catch (error) {
    debug.error(text, getErrorMessage(error));
    return neutral;
  }
}

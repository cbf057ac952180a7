import type { TimedRequest } from '@libs/http/fetchWithTimeout';
import type { ZodType } from 'zod';
import { fetchJsonSafely } from '@/lib/http';

const answers = () => import('./answers');
type Answers = Awaited<ReturnType<typeof answers>>;

/** What a web service answers, once it is known to have the form that the wallet reads. */
export async function readAnswer<Answer>(
  url: string,
  form: (answers: Answers) => ZodType<Answer>,
  request?: TimedRequest,
): Promise<Answer> {
  const [answer, forms] = await Promise.all([fetchJsonSafely(url, request), answers()]);
  const { data, error } = form(forms).safeParse(answer);
  if (!error) return data;
  debug.error(`The answer of ${url} has another form`, error);
  throw new Error('The answer of the service cannot be read');
}

import type { TimedRequest } from '@libs/http/fetchWithTimeout';
import type { ZodType } from 'zod';
import { fetchJsonSafely } from '@/lib/http';

const loadSchemas = () => import('./responseSchemas');
type Schemas = Awaited<ReturnType<typeof loadSchemas>>;

/** Returns the response of a web service after checking it with a schema. */
export async function readResponse<Response>(
  url: string,
  schemaOf: (schemas: Schemas) => ZodType<Response>,
  request?: TimedRequest,
): Promise<Response> {
  const [response, schemas] = await Promise.all([fetchJsonSafely(url, request), loadSchemas()]);
  const { data, error } = schemaOf(schemas).safeParse(response);
  if (!error) return data;
  debug.error(`The response of ${url} does not fit its schema`, error);
  throw new Error('The response of the service cannot be read');
}

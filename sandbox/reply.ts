/**
 * A response with its own status, content type or headers. If a service returns any other value, that is
 * sent as JSON.
 */
export class Reply {
  constructor(
    readonly status: number,
    readonly body: unknown,
    readonly contentType = 'application/json',
    readonly headers: Record<string, string> = {},
  ) {}
}

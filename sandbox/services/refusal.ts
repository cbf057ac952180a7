/** Thrown when a service refuses a request. The response is `{error: code, message}`. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = message,
    readonly status = 400,
  ) {
    super(message);
  }
}

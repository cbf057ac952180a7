/** Why a service does not do what it was asked: it answers `{error, message}`. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code = message,
    readonly status = 400,
  ) {
    super(message);
  }
}

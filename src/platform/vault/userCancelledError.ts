/** The user has cancelled or left the operation, so no error message is needed. */
export class UserCancelledError extends Error {
  override name = 'UserCancelledError';
}

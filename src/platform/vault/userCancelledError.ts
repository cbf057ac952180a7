/** The user left the PIN screen, or turned down the device's question. It needs no error message. */
export class UserCancelledError extends Error {
  override name = 'UserCancelledError';
}

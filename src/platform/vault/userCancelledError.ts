/** The user has left the PIN screen or declined in a dialog of the device. No error message is needed. */
export class UserCancelledError extends Error {
  override name = 'UserCancelledError';
}

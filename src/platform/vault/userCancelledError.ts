/** The user left the PIN screen or declined in a dialog of the device, and needs no error message. */
export class UserCancelledError extends Error {
  override name = 'UserCancelledError';
}

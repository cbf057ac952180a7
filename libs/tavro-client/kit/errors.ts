/** No exported funds wait on the chain. After an export that went through: they have arrived. */
export class NothingToImportError extends Error {
  override name = 'NothingToImportError';
  override message = 'There is nothing to import.';
}

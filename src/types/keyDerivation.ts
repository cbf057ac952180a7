/**
 * The two derivation paths from which the Tavro wallet of a Norvix phrase can take its C-Chain key, in
 * the order in which users see them.
 */
export const ENVXTavroKeyDerivation = {
  Default: "m/44'/194'/0'/0/0",
  Backup: "m/44'/60'/0'/0/0",
} as const;
export type ENVXTavroKeyDerivation =
  (typeof ENVXTavroKeyDerivation)[keyof typeof ENVXTavroKeyDerivation];

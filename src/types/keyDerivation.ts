/**
 * The two places in a Norvix phrase's key tree where its Tavro wallet can take the C-Chain key
 * from, in the order of the list on screen. The paths are the texts that users see.
 */
export const ENVXTavroKeyDerivation = {
  Default: "m/44'/194'/0'/0/0",
  Backup: "m/44'/60'/0'/0/0",
} as const;
export type ENVXTavroKeyDerivation =
  (typeof ENVXTavroKeyDerivation)[keyof typeof ENVXTavroKeyDerivation];

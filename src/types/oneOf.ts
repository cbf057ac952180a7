type MembersOf<Any> = Any extends unknown ? keyof Any : never;

/**
 * A union of types, from which a member can be read even if only some of the types have it: in the others
 * it is undefined. Checking a member such as `isNorvixWallet`, whose value differs, narrows the union.
 */
export type OneOf<Kinds, Kind = Kinds> = Kind extends unknown
  ? Kind & { readonly [Other in Exclude<MembersOf<Kinds>, keyof Kind>]?: undefined }
  : never;

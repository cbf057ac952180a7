type MembersOf<Any> = Any extends unknown ? keyof Any : never;

/**
 * One object of several kinds. Each member of any kind can be read: where a kind lacks it, it is
 * undefined. A member whose value differs by kind tells them apart.
 */
export type OneOf<Kinds, Kind = Kinds> = Kind extends unknown
  ? Kind & { readonly [Other in Exclude<MembersOf<Kinds>, keyof Kind>]?: undefined }
  : never;

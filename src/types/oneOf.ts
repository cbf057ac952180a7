type MembersOf<Any> = Any extends unknown ? keyof Any : never;

/**
 * A union in which each member of any kind can be read: it is undefined in the kinds that lack it. A
 * member whose value differs by kind narrows the union.
 */
export type OneOf<Kinds, Kind = Kinds> = Kind extends unknown
  ? Kind & { readonly [Other in Exclude<MembersOf<Kinds>, keyof Kind>]?: undefined }
  : never;

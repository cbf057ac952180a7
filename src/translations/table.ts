import type { en } from './en';

/** One language's texts, grouped as in the English table. Missing ones are shown in English. */
export type TranslationTable<T = typeof en> = {
  readonly [K in keyof T]?: T[K] extends string ? string : TranslationTable<T[K]>;
};

type Paths<T, Group extends string = ''> = {
  [K in keyof T & string]: T[K] extends string ? `${Group}${K}` : Paths<T[K], `${Group}${K}.`>;
}[keyof T & string];

type Path = Paths<typeof en>;

/** The dotted key of a text. Plural forms have no key of their own here, since `count` chooses them. */
export type TranslationKey = Exclude<Path, `${string}_plural`>;

type TextAt<T, K extends string> = K extends keyof T
  ? T[K]
  : K extends `${infer Group}.${infer Rest}`
    ? Group extends keyof T
      ? TextAt<T[Group], Rest>
      : never
    : never;

type Trimmed<T extends string> = T extends ` ${infer Name} ` ? Name : T;

type Placeholder<T> = T extends `${string}{{${infer Name}}}${infer Rest}`
  ? Trimmed<Name> | Placeholder<Rest>
  : never;

type Value<Name> = Name extends 'count' ? number : string | number;

type Values<K extends string> = { [N in Placeholder<TextAt<typeof en, K>>]: Value<N> } & {
  count?: number;
};

/** The further arguments of `translate`: a value for each placeholder of the key's text. */
export type TranslationValues<K extends TranslationKey> = K extends unknown
  ? Placeholder<TextAt<typeof en, K>> extends never
    ? [values?: Values<K>]
    : [values: Values<K>]
  : never;

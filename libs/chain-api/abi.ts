/**
 * Describes a contract's data: actions and tables name a type, whose fields a struct lists.
 */
export interface Abi {
  version: string;
  types?: { new_type_name: string; type: string }[];
  structs: { name: string; base: string; fields: { name: string; type: string }[] }[];
  variants?: { name: string; types: string[] }[];
  actions: { name: string; type: string }[];
  tables: { name: string; type: string }[];
}

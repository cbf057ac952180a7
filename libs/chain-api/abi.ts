export interface Abi {
  version: string;
  structs: { name: string; base: string; fields: { name: string; type: string }[] }[];
  actions: { name: string; type: string }[];
  tables: { name: string; type: string }[];
}

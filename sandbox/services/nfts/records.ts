/*
 * Turns table rows of the atomicassets contract into nested records for collections, templates and
 * assets. An asset's record is built from its template's record, which in turn contains a
 * shortened collection record, so one asset leads to three row lookups. Collections and templates
 * without a row still give a record filled with defaults; an asset that is not found gives
 * undefined. Nothing is cached, so each call reads the chain as it is then.
 */
import type { Chain } from '../../norvix/chain';
import { assets, collections, templates } from '../../norvix/contracts/atomicassets';
import { keyToName, nameToKey } from '../../norvix/names';
import type { Table } from '../../norvix/table';

const CONTRACT = 'atomicassets';

export type AssetRow = typeof assets extends Table<infer Row> ? Row : never;

/**
 * Each value is a pair of type and value, of which the records keep the second element. If a key
 * occurs twice, the later entry wins.
 */
type Attributes = { key: string; value: [type: string, value: unknown] }[];

/** Converts attributes to an object: {name: 'Low Tide', edition: 'First'}. */
const toRecord = (attributes: unknown): Record<string, unknown> =>
  Object.fromEntries((attributes as Attributes).map(({ key, value }) => [key, value[1]]));

export function collectionRecord(chain: Chain, name: string) {
  const row = chain.row(CONTRACT, collections, nameToKey(name));
  const data = toRecord(row?.data ?? []);
  return {
    contract: CONTRACT,
    collection_name: name,
    name: data.name,
    img: data.img,
    author: row?.author,
    market_fee: Number(row?.market_fee ?? 0),
    data,
    allow_notify: true,
    authorized_accounts: [row?.author],
    notify_accounts: [],
  };
}

/** Returns a collection as the records of templates and assets contain it. */
function briefCollection(chain: Chain, name: string) {
  const { contract, data, ...brief } = collectionRecord(chain, name);
  return brief;
}

export function templateRecord(chain: Chain, collection: string, id: number) {
  // Templates are stored under their collection as scope, so an id is found only together with the
  // right collection name.
  const row = chain.row(CONTRACT, templates, BigInt(id), collection);
  const immutable_data = toRecord(row?.immutable_data ?? []);
  return {
    contract: CONTRACT,
    template_id: String(id),
    max_supply: String(row?.max_supply ?? 0),
    issued_supply: String(row?.issued_supply ?? 0),
    is_transferable: row?.transferable ?? true,
    is_burnable: row?.burnable ?? true,
    immutable_data,
    name: immutable_data.name,
    schema: { schema_name: row?.schema_name },
    collection: briefCollection(chain, collection),
  };
}

/**
 * The owner is passed in because it is the scope of the row, not one of its fields.
 */
export function assetRecord(chain: Chain, owner: string, row: AssetRow) {
  // The template in an asset's record lacks the fields that the asset has itself.
  const { contract, collection, schema, name, ...template } = templateRecord(
    chain,
    row.collection_name,
    row.template_id,
  );
  const mutable_data = toRecord(row.mutable_data);
  // The order of the spreads matters: where both have a key, the template's immutable value
  // replaces the asset's mutable one.
  const data = { ...mutable_data, ...template.immutable_data };
  // The "Z" makes Date.parse read the minting time as UTC, whatever the machine's time zone; the
  // result is milliseconds as a string.
  return {
    contract,
    asset_id: String(row.asset_id),
    owner,
    name: data.name,
    template_mint: String(row.template_mint),
    template,
    collection,
    schema,
    is_transferable: template.is_transferable,
    is_burnable: template.is_burnable,
    backed_tokens: [],
    burned_by_account: null,
    burned_at_time: null,
    data,
    mutable_data,
    immutable_data: {},
    minted_at_time: String(Date.parse(`${row.minted}Z`)),
  };
}

export const assetsOf = (chain: Chain, owner: string): AssetRow[] =>
  chain.rows(CONTRACT, assets, owner);

export const templateIds = (chain: Chain, collection: string): number[] =>
  chain.rows(CONTRACT, templates, collection).map(({ template_id }) => template_id);

/** Finds an asset without knowing its owner. */
export function findAsset(chain: Chain, id: string) {
  // Each scope of the assets table is an owner in numeric form, so the search tries one owner
  // after another and stops at the first hit.
  for (const { scope } of chain.storage.scopes(CONTRACT, assets.name)) {
    const row = chain.row(CONTRACT, assets, BigInt(id), String(scope));
    if (row) return assetRecord(chain, keyToName(scope), row);
  }
  return undefined;
}

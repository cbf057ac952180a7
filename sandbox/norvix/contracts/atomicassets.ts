/*
 * Keeps collections, templates and assets of NFTs in tables, and creates or moves them through
 * actions. A collection must exist before its templates, and a template before its assets. Minting
 * reads the template to check the supply and number the asset, and a transfer reads it again to
 * see whether the asset may move. New ids come from one counter row, which is read and written
 * back within the action that takes the id. A failed check throws, which also undoes what the
 * action has already written.
 */
import { type ActionContext, action, Contract } from '../contract';
import { check } from '../errors';
import { nameToKey } from '../names';
import { Struct, Variant } from '../schema';
import { table } from '../table';

/** The attributes of a collection, a template or an asset, as pairs of a name and a value. */
const attributes = [
  new Struct('attribute', {
    key: 'string',
    value: new Variant('attribute_value', { string: 'string', uint64: 'uint64' }),
  }),
] as const;

/**
 * The actions keep all collections in one scope, the contract's own account, so a name can be
 * taken once across all authors.
 */
export const collections = table(
  'collections',
  new Struct('collection', {
    collection_name: 'name',
    author: 'name',
    market_fee: 'float64',
    data: attributes,
  }),
  ({ collection_name }) => nameToKey(collection_name),
);

/** A template holds the attributes that its assets have in common. The scope is the collection. */
export const templates = table(
  'templates',
  new Struct('template', {
    template_id: 'uint32',
    schema_name: 'name',
    transferable: 'bool',
    burnable: 'bool',
    /** The most assets that can be minted; 0 means no limit. */
    max_supply: 'uint32',
    issued_supply: 'uint32',
    immutable_data: attributes,
  }),
  ({ template_id }) => BigInt(template_id),
);

/** The assets, which are the NFTs themselves. The scope is the owner. */
export const assets = table(
  'assets',
  new Struct('asset_row', {
    asset_id: 'uint64',
    collection_name: 'name',
    schema_name: 'name',
    template_id: 'uint32',
    /** The asset's number within its template, from 1. */
    template_mint: 'uint32',
    minted: 'time_point_sec',
    mutable_data: attributes,
  }),
  ({ asset_id }) => BigInt(asset_id),
);

/**
 * The key does not depend on the row, so a scope holds at most one row and each `put` replaces the
 * previous counters.
 */
const counters = table(
  'config',
  new Struct('config', { asset_counter: 'uint64', template_counter: 'uint32' }),
  () => nameToKey('config'),
);

/** Returns the ids that the next asset and the next template get. */
function nextIds({ self, row }: ActionContext) {
  // These apply until the first id is taken, as no row exists before that. The asset counter is a
  // string because a uint64 can exceed what a number holds exactly.
  const firstIds = { asset_counter: '1099511627776', template_counter: 1 };
  return row(counters, self, nameToKey('config')) ?? firstIds;
}

/**
 * Returns the stored counter and saves the next one: the first asset gets 1099511627776, and
 * 1099511627777 is stored. Spreading `ids` keeps the template counter, which would otherwise be
 * lost with the replaced row.
 */
function takeAssetId(context: ActionContext) {
  const ids = nextIds(context);
  const asset_counter = String(BigInt(ids.asset_counter) + 1n);
  context.put(counters, context.self, { ...ids, asset_counter });
  return ids.asset_counter;
}

function takeTemplateId(context: ActionContext) {
  const ids = nextIds(context);
  const template_counter = ids.template_counter + 1;
  context.put(counters, context.self, { ...ids, template_counter });
  return ids.template_counter;
}

/**
 * Both checks are needed: the first shows that the action has the authority of `author`, the
 * second that this account owns the collection. Without the second, any account could name itself
 * as the author.
 */
function requireAuthor(context: ActionContext, collection: string, author: string): void {
  context.requireAuthority(author);
  const row = context.row(collections, context.self, nameToKey(collection));
  check(row, 'No collection with this name exists');
  check(row.author === author, 'The account is not authorized within the collection');
}

export const atomicAssetsContract = new Contract(
  {
    createcol: action(
      { author: 'name', collection_name: 'name', market_fee: 'float64', data: attributes },
      (context, row) => {
        context.requireAuthority(row.author);
        // `put` would silently replace a collection with the same key, and its author with it.
        const existing = context.row(collections, context.self, nameToKey(row.collection_name));
        check(!existing, 'A collection with this name already exists');
        context.put(collections, context.self, row, row.author);
      },
    ),

    createtempl: action(
      {
        authorized_creator: 'name',
        collection_name: 'name',
        schema_name: 'name',
        transferable: 'bool',
        burnable: 'bool',
        max_supply: 'uint32',
        immutable_data: attributes,
      },
      (context, { authorized_creator, collection_name, ...template }) => {
        requireAuthor(context, collection_name, authorized_creator);
        const template_id = takeTemplateId(context);
        const row = { ...template, template_id, issued_supply: 0 };
        // Template ids are counted across all collections, but the row lies in its collection's
        // scope, so a lookup needs the right collection as well as the id.
        context.put(templates, collection_name, row, authorized_creator);
      },
    ),

    mintasset: action(
      {
        authorized_minter: 'name',
        collection_name: 'name',
        template_id: 'uint32',
        new_asset_owner: 'name',
        mutable_data: attributes,
      },
      (
        context,
        { authorized_minter, collection_name, template_id, new_asset_owner, mutable_data },
      ) => {
        requireAuthor(context, collection_name, authorized_minter);
        check(context.isAccount(new_asset_owner), 'The new_asset_owner account does not exist');
        const template = context.row(templates, collection_name, BigInt(template_id));
        check(template, 'No template with this id exists in this collection');
        // With a `max_supply` of 2 and one asset issued, the next gets number 2 and passes; the
        // one after would be number 3 and fails.
        const template_mint = template.issued_supply + 1;
        const isFull = template.max_supply > 0 && template_mint > template.max_supply;
        check(!isFull, "The template's maxsupply has already been reached");
        // No payer is given, so whoever paid for the template keeps paying, even though the minter
        // triggers the change.
        context.put(templates, collection_name, { ...template, issued_supply: template_mint });
        const asset_id = takeAssetId(context);
        const { schema_name } = template;
        // Cuts milliseconds and the `Z` from the ISO string, as in `2030-01-01T12:00:00`.
        const minted = new Date(context.now).toISOString().slice(0, 19);
        const row = { asset_id, collection_name, schema_name, template_id, template_mint, minted };
        context.put(assets, new_asset_owner, { ...row, mutable_data }, authorized_minter);
        context.notify(new_asset_owner);
      },
    ),

    transfer: action(
      { from: 'name', to: 'name', asset_ids: ['uint64'], memo: 'string' },
      (context, { from, to, asset_ids, memo }) => {
        context.requireAuthority(from);
        check(context.isAccount(to), 'to account does not exist');
        check(from !== to, "Can't transfer assets to yourself");
        check(asset_ids.length > 0, 'asset_ids needs to contain at least one id');
        // A repeated id would otherwise fail in the loop with a misleading message, because the
        // first pass has already moved the asset out of the sender's scope.
        check(
          new Set(asset_ids.map(String)).size === asset_ids.length,
          "Can't transfer the same asset_id twice",
        );
        check(memo.length <= 256, 'A transfer memo can only be 256 characters max');
        context.notify(from);
        context.notify(to);
        for (const id of asset_ids) {
          // Ownership is the scope itself: finding the row under `from` proves that the sender has
          // the asset.
          const asset = context.row(assets, from, BigInt(id));
          check(asset, `Sender doesn't own at least one of the provided assets (ID: ${id})`);
          const template = context.row(templates, asset.collection_name, BigInt(asset.template_id));
          check(template?.transferable, `At least one asset isn't transferable (ID: ${id})`);
          // A new owner means a new scope, so the row is removed and added again, now at the
          // sender's cost. If a later id fails, the earlier moves are undone too.
          context.remove(assets, from, BigInt(id));
          context.put(assets, to, asset, from);
        }
      },
    ),

    acceptoffer: action({ offer_id: 'uint64' }, () => check(false, 'The sandbox has no offers')),
  },
  [collections, templates, assets, counters],
);

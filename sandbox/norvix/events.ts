/*
 * Builds plain descriptions of actions, from which a new network gets its history. Nothing here
 * touches a chain: `createWithPast` sorts the events from oldest to newest, sets the clock for
 * each one and passes its fields to `chain.execute`. Wrong data therefore shows up only when the
 * network is created. Most helpers fill in the contract and the action's name, and repeat the
 * acting account under the field name that the action expects.
 */
import { parseAmount } from './amounts';
import { tokenContracts } from './genesis';

/** An action in the past of a new network. The functions below only describe such actions. */
export interface PastEvent {
  /**
   * Counts back from the time for which the network is created, and may be a fraction: 0.5 means
   * 12 hours. Events with equal values run in the order of their list, because the sort is stable.
   * The network starts 400 days back, so larger values would lie before its first block.
   */
  daysAgo: number;
  /** The account that authorised the action. */
  by: string;
  contract: string;
  name: string;
  data: Record<string, unknown>;
}

export function pay(
  daysAgo: number,
  by: string,
  to: string,
  quantity: string,
  memo = '',
): PastEvent {
  // The symbol alone decides the contract: "5.0000 BRIM" leads to `brim.token`. A symbol that is
  // not in the map gives an empty contract name, and nothing is thrown at this point.
  const contract = tokenContracts.get(parseAmount(quantity).symbol) ?? '';
  return { daysAgo, by, contract, name: 'transfer', data: { from: by, to, quantity, memo } };
}

export const stake = (daysAgo: number, by: string, quantity: string): PastEvent => ({
  daysAgo,
  by,
  contract: 'eosio',
  name: 'stakenvx',
  data: { from: by, receiver: by, stake_nvx_quantity: quantity },
});

export const unstake = (daysAgo: number, by: string, quantity: string): PastEvent => ({
  daysAgo,
  by,
  contract: 'eosio',
  name: 'unstakenvx',
  data: { from: by, receiver: by, unstake_nvx_quantity: quantity },
});

export const claim = (daysAgo: number, by: string): PastEvent => ({
  daysAgo,
  by,
  contract: 'eosio',
  name: 'voterclaim',
  data: { owner: by },
});

/**
 * The producers are passed on exactly as given, neither sorted nor freed of duplicates.
 */
export const vote = (daysAgo: number, by: string, producers: string[]): PastEvent => ({
  daysAgo,
  by,
  contract: 'eosio',
  name: 'voteproducer',
  data: { voter: by, proxy: '', producers },
});

export const buyStorage = (daysAgo: number, by: string, bytes: number): PastEvent => ({
  daysAgo,
  by,
  contract: 'eosio',
  name: 'buyrambytes',
  data: { payer: by, receiver: by, bytes },
});

/** Sets an account's display name and, if given, its image in base64. */
export function setProfile(daysAgo: number, by: string, name: string, image = ''): PastEvent[] {
  // Both events share these fields and so have the same time. The name comes first in the list and
  // therefore also runs first.
  const profile = { daysAgo, by, contract: 'eosio.norvix' };
  const events = [{ ...profile, name: 'setusername', data: { acc: by, name } }];
  if (!image) return events;
  return [...events, { ...profile, name: 'setuserava', data: { acc: by, ava: image } }];
}

/** Marks the identity of the account's owner as verified. */
export const verify = (daysAgo: number, acc: string): PastEvent => ({
  daysAgo,
  by: 'eosio.norvix',
  contract: 'eosio.norvix',
  name: 'userverify',
  data: { acc, verified: 1 },
});

/**
 * The contract's own account authorises this, not the user, who appears only in the data.
 */
export const saveDepositAddress = (
  daysAgo: number,
  account: string,
  chain: string,
  address: string,
): PastEvent => ({
  daysAgo,
  by: 'norvix.wrap',
  contract: 'norvix.wrap',
  name: 'saveaddress2',
  data: { account, chain, address },
});

/**
 * Pairs each value with its type, so `{ name: 'Dawn' }` becomes `[{ key: 'name', value: ['string',
 * 'Dawn'] }]`. The type is the same for all values, so numbers have to be passed as text.
 */
const attributes = (data: Record<string, string>) =>
  Object.entries(data).map(([key, value]) => ({ key, value: ['string', value] }));

/** Creates a collection of NFTs. `img` is an IPFS hash. */
export const createCollection = (
  daysAgo: number,
  by: string,
  collection_name: string,
  about: { name: string; img: string; description: string },
): PastEvent => ({
  daysAgo,
  by,
  contract: 'atomicassets',
  name: 'createcol',
  data: { author: by, collection_name, market_fee: '0.05', data: attributes(about) },
});

/** Creates a template. The ids count all templates from 1, regardless of their collection. */
export const createTemplate = (
  daysAgo: number,
  by: string,
  collection_name: string,
  about: { name: string; image?: string; video?: string; desc: string } & Record<string, string>,
  max_supply = 0,
): PastEvent => ({
  daysAgo,
  by,
  contract: 'atomicassets',
  name: 'createtempl',
  data: {
    authorized_creator: by,
    collection_name,
    schema_name: 'art',
    transferable: true,
    burnable: true,
    max_supply,
    immutable_data: attributes(about),
  },
});

/**
 * The template must have been created by an earlier event. `createTemplate` cannot return an id,
 * so the caller has to count templates in the order in which they are executed: the third one has
 * id 3, whatever its collection.
 */
export const mint = (
  daysAgo: number,
  by: string,
  collection_name: string,
  template_id: number,
  new_asset_owner: string,
): PastEvent => ({
  daysAgo,
  by,
  contract: 'atomicassets',
  name: 'mintasset',
  data: { authorized_minter: by, collection_name, template_id, new_asset_owner, mutable_data: [] },
});

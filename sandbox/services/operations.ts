import { createFarRangesTemplate, mintFarRangesAsset } from '../norvix/farRanges';
import type { NetworkName } from '../norvix/genesis';
import type { IndexerState, Location, World } from '../world';
import type { Member } from './identity/members';
import type { Mail } from './identity/outbox';
import { templateIds } from './nfts/records';

/** What tests can read and change in the services, for example `control.run('identity.mails')`. */
export const serviceOperations = {
  /** Returns the mails that contain verification codes, oldest first. */
  'identity.mails': ({ outbox }: World): Mail[] => outbox.mails,

  /** Sets where the device's IP address is: {country_code: 'US', region_code: 'NY'}. */
  'identity.setLocation': (world: World, location: Location): void => {
    world.location = location;
  },

  /** Returns what the identity service knows of an account. */
  'identity.member': ({ members }: World, network: NetworkName, account: string): Member =>
    members[network].of(account),

  /** Changes a member. If `email` is null, the service asks for an address at the next login. */
  'identity.change': (
    { members }: World,
    network: NetworkName,
    account: string,
    changes: Partial<Omit<Member, 'email'>> & { email?: string | null },
  ): void => {
    const { email, features, ...terms } = changes;
    const member = members[network].of(account);
    Object.assign(member, terms);
    Object.assign(member.features, features);
    if (email === null) delete member.email;
    else if (email) member.email = email;
  },

  /** Decides on an application to the explorer's verification service. */
  'kyc.decide': ({ kyc }: World, network: NetworkName, actor: string, status: string): void =>
    kyc[network].decide(actor, status),

  /** Returns the withdrawals through a network's bridge, oldest first. */
  'bridge.withdrawals': ({ bridge }: World, network: NetworkName) => bridge[network].withdrawals,

  'prices.set': ({ prices }: World, contract: string, symbol: string, usd: number): void =>
    prices.setUsd(contract, symbol, usd),

  /** Sets how much of a currency a US dollar buys. */
  'prices.setRate': ({ prices }: World, currency: string, rate: number): void =>
    prices.setRate(currency, rate),

  /** Adds `count` tokens to the token list. colin owns the first 500 of them. */
  'prices.addTokens': ({ prices }: World, count: number, volume = 1): void => {
    prices.extraTokenCount = count;
    prices.extraTokenVolume = volume;
  },

  /** Sets the price of a template's assets in whole dollars. With null they are no longer for sale. */
  'nfts.setPrice': (
    { nftPrices }: World,
    network: NetworkName,
    template: number,
    usd: number | null,
  ): void => nftPrices[network].set(template, usd),

  'nfts.templates': ({ norvix }: World, network: NetworkName, collection: string): number[] =>
    templateIds(norvix[network], collection),

  /** Adds templates to the collection "farranges" until it has `count`, and gives colin an asset of each. */
  'nfts.growFarRanges': ({ norvix: { norvix: chain } }: World, count: number): void => {
    const ids = templateIds(chain, 'farranges');
    const first = ids[0] ?? 0;
    for (let i = ids.length; i < count; i++) {
      for (const { contract, name, data, by } of [
        createFarRangesTemplate(0, i),
        mintFarRangesAsset(0, first + i),
      ]) {
        chain.execute(contract, name, data, by);
      }
    }
  },

  /** Sets the delays of an indexer, for example of "norvix/hyperion2". */
  'indexer.set': ({ indexers }: World, name: string, state: IndexerState): void => {
    indexers.set(name, state);
  },
};

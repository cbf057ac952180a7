/*
 * Fills a chain with accounts and then describes them. `addResidents` creates the accounts that
 * belong to a seed with that seed's key, and afterwards the remaining names with one shared key.
 * `introductions` turns the display names into past events, but skips names without an account on
 * the chain, so it has to run after `addResidents`.
 */
import type { Seed } from '../seeds';
import { seeds } from '../seeds';
import type { Chain } from './chain';
import { introduce, type PastEvent } from './events';
import type { NetworkName } from './genesis';
import { slope } from './pictures';
import type { Authority } from './storage';

/** The key of everybody whom nobody signs in as. */
const SOMEBODY = 'PUB_K1_4yQb2948ThFyk3yz8Xh8LYFkA8NtNJC4U51zc3cKktQAxg8WxC';

const DISPLAY_NAMES: Record<string, string> = {
  alice: 'Alice Meadows',
  bruno: 'Bruno Keller',
  carol: 'Carol Winter',
  carolbakery: "Carol's Bakery",
  dana: 'Dana Ortiz',
  colin: 'Colin the Collector',
  felix: 'Felix Stone',
  tina: 'Tina Tester',
  // Everybody else is there to be searched for and paid.
  alan: 'Alan Frost',
  albert: 'Albert Noon',
  alexis: 'Alexis Vale',
  alfred: 'Alfred Pike',
  amelia: 'Amelia Hart',
  arthur: 'Arthur Bell',
  beatrice: 'Beatrice Lane',
  brightsoft: 'Brightsoft Ltd',
  cornercafe: 'The Corner Café',
  daniel: 'Daniel Brook',
  edith: 'Edith Moor',
  flowershop: 'Flowers & More',
  george: 'George Finch',
  harbourart: 'Harbour Art House',
  henry: 'Henry Ford Road',
  isabel: 'Isabel Reed',
  james: 'James Wood',
  lakeside: 'Lakeside Rentals',
  martha: 'Martha Gray',
  oliver: 'Oliver Snow',
  pixelpress: 'Pixel Press',
  sophia: 'Sophia Lake',
  victor: 'Victor Hill',
  zoe: 'Zoe Amber',
};

/** These never said who they are. */
const NAMELESS = ['norvixfund', 'atlasfund', 'meridianfund', 'quietbuyer', 'lookalike'];

const PICTURES: Record<string, [from: string, to: string]> = {
  alice: ['ff9a62', '8a3ffc'],
  carol: ['7ce0c3', '1b5cff'],
  carolbakery: ['ffe29a', 'd1495b'],
  cornercafe: ['d7b58c', '4b2e1e'],
  harbourart: ['2b9eb3', '101935'],
};

const key = (publicKey: string): Authority => ({
  threshold: 1,
  keys: [{ key: publicKey, weight: 1 }],
  accounts: [],
  waits: [],
});

/** Makes an account as the identity service does. */
export function addAccount(
  chain: Chain,
  name: string,
  owner: string | Authority,
  active: string | Authority = owner,
): void {
  // A plain key becomes an authority with threshold 1 and one key of weight 1, so a single
  // signature satisfies it. A ready authority passes through unchanged.
  const authority = (value: string | Authority) => (typeof value === 'string' ? key(value) : value);
  const data = { creator: 'norvix', name, owner: authority(owner), active: authority(active) };
  chain.execute('eosio', 'newaccount', data, 'norvix');
}

/** Everybody who lives on a network. */
export function addResidents(chain: Chain, network: NetworkName): void {
  // The first `add` for a name wins. Later ones do nothing, so the order of the steps below
  // decides which key an account gets.
  const added = new Set<string>();
  const add = (name: string, owner: string, active = owner) => {
    if (!added.has(name)) addAccount(chain, name, owner, active);
    added.add(name);
  };
  // Dana has different keys for owner and active. This must come before the loop, which would give
  // both permissions the same key.
  if (network === 'norvix') add('dana', seeds.danasOwner.publicKey, seeds.dana.publicKey);
  for (const { norvix, norvixTest, publicKey } of Object.values<Seed>(seeds)) {
    for (const name of network === 'norvix' ? norvix : norvixTest) add(name, publicKey);
  }
  // The names of both networks count here. A seed's account that exists on just the other network
  // is therefore left out on this one instead of being created with the shared key.
  const wallets = new Set(
    Object.values<Seed>(seeds).flatMap(({ norvix, norvixTest }) => [...norvix, ...norvixTest]),
  );
  for (const name of [...Object.keys(DISPLAY_NAMES), ...NAMELESS]) {
    if (!wallets.has(name)) add(name, SOMEBODY);
  }
}

/** The residents' profiles. */
export const introductions = (chain: Chain, daysAgo: number): PastEvent[] =>
  Object.entries(DISPLAY_NAMES)
    .filter(([name]) => chain.storage.account(name))
    .flatMap(([name, displayName]) => {
      // For a name without an entry, `introduce` receives undefined instead of a picture.
      const colours = PICTURES[name];
      return introduce(daysAgo, name, displayName, colours && slope(...colours));
    });

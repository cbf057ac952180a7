import type { Seed } from '../seeds';
import { seeds } from '../seeds';
import type { Chain } from './chain';
import { type PastEvent, setProfile } from './events';
import type { NetworkName } from './genesis';
import { gradientImage } from './images';
import type { Authority } from './storage';

/** The public key of all accounts that nobody logs in with. */
const UNUSED_KEY = 'PUB_K1_4yQb2948ThFyk3yz8Xh8LYFkA8NtNJC4U51zc3cKktQAxg8WxC';

const DISPLAY_NAMES: Record<string, string> = {
  alice: 'Alice Meadows',
  bruno: 'Bruno Keller',
  carol: 'Carol Winter',
  carolbakery: "Carol's Bakery",
  dana: 'Dana Ortiz',
  colin: 'Colin the Collector',
  nora: 'Nora Newman',
  felix: 'Felix Stone',
  tina: 'Tina Tester',
  // Nobody logs in with the following accounts. They can be found and paid.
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

/** Accounts without a display name. */
const WITHOUT_DISPLAY_NAME = ['norvixfund', 'atlasfund', 'meridianfund', 'quietbuyer', 'lookalike'];

/** The colours of the profiles' images. */
const IMAGE_COLOURS: Record<string, [from: string, to: string]> = {
  alice: ['ff9a62', '8a3ffc'],
  brightsoft: ['ffd166', 'ef476f'],
  flowershop: ['ffc6e0', 'c2185b'],
  lakeside: ['a8e6cf', '0b6e4f'],
  zoe: ['fbc687', 'ea5455'],
  carol: ['7ce0c3', '1b5cff'],
  carolbakery: ['ffe29a', 'd1495b'],
  cornercafe: ['d7b58c', '4b2e1e'],
  harbourart: ['2b9eb3', '101935'],
};

/** Creates an account as the identity service does. */
export function addAccount(
  chain: Chain,
  name: string,
  ownerKey: string,
  activeKey = ownerKey,
): void {
  const authority = (key: string): Authority => ({
    threshold: 1,
    keys: [{ key, weight: 1 }],
    accounts: [],
    waits: [],
  });
  const owner = authority(ownerKey);
  const data = { creator: 'norvix', name, owner, active: authority(activeKey) };
  chain.execute('eosio', 'newaccount', data, 'norvix');
}

/** Creates the accounts of a network's users. */
export function addUsers(chain: Chain, network: NetworkName): void {
  const allSeeds = Object.values<Seed>(seeds);
  const publicKeys = new Map<string, string>();
  for (const name of [...Object.keys(DISPLAY_NAMES), ...WITHOUT_DISPLAY_NAME]) {
    publicKeys.set(name, UNUSED_KEY);
  }
  // The accounts of a seed exist only on the networks for which the seed lists them.
  for (const { norvix, norvixTest } of allSeeds) {
    for (const name of [...norvix, ...norvixTest]) publicKeys.delete(name);
  }
  for (const { norvix, norvixTest, publicKey } of allSeeds) {
    for (const name of network === 'norvix' ? norvix : norvixTest) publicKeys.set(name, publicKey);
  }
  for (const [name, publicKey] of publicKeys) {
    // Two seeds list dana. Her "owner" key is that of the later one, `danasOwner`.
    addAccount(chain, name, publicKey, name === 'dana' ? seeds.dana.publicKey : publicKey);
  }
}

/** Returns the events that set the users' profiles. */
export const profileEvents = (chain: Chain, daysAgo: number): PastEvent[] =>
  Object.entries(DISPLAY_NAMES)
    .filter(([name]) => chain.storage.account(name))
    .flatMap(([name, displayName]) => {
      const colours = IMAGE_COLOURS[name];
      return setProfile(daysAgo, name, displayName, colours && gradientImage(...colours));
    });

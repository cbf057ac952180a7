import type { Clock } from '../clock';
import type { Chain } from './chain';
import { genesis, type NetworkName } from './genesis';
import { fillStorage, giveManyTokens, sendLookalike } from './oddities';
import { addProducers } from './producers';
import { addResidents, profileEvents } from './residents';
import { STORIES } from './story';

export type Networks = Record<NetworkName, Chain>;

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;
const NETWORK_AGE_MS = 400 * DAY_MS;

let built: { at: number; networks: Networks } | undefined;

/**
 * Returns both Norvix networks in their initial state. Copying them is much faster than building, so
 * they are rebuilt only when their newest events have become too old.
 */
export function norvixNetworks(clock: Clock): Networks {
  // Whole seconds make the rewards always the same.
  const now = Math.floor(clock.now() / 1000) * 1000;
  if (!built || Math.abs(now - built.at) > HOUR_MS) {
    const networks = { norvix: build('norvix', now), 'norvix-test': build('norvix-test', now) };
    built = { at: now, networks };
  }
  return {
    norvix: built.networks.norvix.copy(clock.now),
    'norvix-test': built.networks['norvix-test'].copy(clock.now),
  };
}

/** Makes a network and executes all events of its past, each at its own time. */
function build(name: NetworkName, now: number): Chain {
  let time = now - NETWORK_AGE_MS;
  const chain = genesis(name, () => time);
  addProducers(chain);
  addResidents(chain, name);
  const story = [...profileEvents(chain, 395), ...STORIES[name]];
  for (const event of story.sort((a, b) => b.daysAgo - a.daysAgo)) {
    time = now - event.daysAgo * DAY_MS;
    chain.execute(event.contract, event.name, event.data, event.by);
  }
  time = now;
  if (name === 'norvix') {
    giveManyTokens(chain, 'colin', 500);
    sendLookalike(chain, 'alice');
    fillStorage(chain, 'felix');
  }
  return chain;
}

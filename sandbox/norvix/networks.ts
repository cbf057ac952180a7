import type { Clock } from '../clock';
import type { Chain } from './chain';
import { fillStorage, giveManyTokens, sendLookalike } from './edgeCases';
import { createNetwork, type NetworkName } from './genesis';
import { PAST_EVENTS } from './pastEvents';
import { addProducers } from './producers';
import { addUsers, profileEvents } from './users';

export type Networks = Record<NetworkName, Chain>;

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;
const NETWORK_AGE_MS = 400 * DAY_MS;

let cache: { time: number; networks: Networks } | undefined;

/**
 * Returns both Norvix networks in their initial state. Copying them is much faster than creating them,
 * so they are created again only when their newest events have become too old.
 */
export function norvixNetworks(clock: Clock): Networks {
  // In whole seconds, so that the rewards are always the same.
  const now = Math.floor(clock.now() / 1000) * 1000;
  if (!cache || Math.abs(now - cache.time) > HOUR_MS) {
    const networks = {
      norvix: createWithPast('norvix', now),
      'norvix-test': createWithPast('norvix-test', now),
    };
    cache = { time: now, networks };
  }
  return {
    norvix: cache.networks.norvix.copy(clock.now),
    'norvix-test': cache.networks['norvix-test'].copy(clock.now),
  };
}

/** Creates a network and executes all past events, each at its own time. */
function createWithPast(name: NetworkName, now: number): Chain {
  let time = now - NETWORK_AGE_MS;
  const chain = createNetwork(name, () => time);
  addProducers(chain);
  addUsers(chain, name);
  const events = [...profileEvents(chain, 395), ...PAST_EVENTS[name]];
  for (const event of events.sort((a, b) => b.daysAgo - a.daysAgo)) {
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

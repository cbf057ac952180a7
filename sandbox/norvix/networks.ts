import type { Clock } from '../clock';
import type { Chain } from './chain';
import { genesis, type NetworkName } from './genesis';
import { fillPurse, fillStorage, sendLookalike } from './oddities';
import { addProducers } from './producers';
import { addResidents, introductions } from './residents';
import { STORIES } from './story';

export type Networks = Record<NetworkName, Chain>;

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const AGE = 400 * DAY;

let built: { at: number; networks: Networks } | undefined;

/**
 * Both Norvix networks as a new world finds them. Building them takes a while and copying does not,
 * so they are built again only when their newest events have grown old.
 */
export function norvixNetworks(clock: Clock): Networks {
  // On whole seconds, so that rewards always come to the same amounts.
  const now = Math.floor(clock.now() / 1000) * 1000;
  if (!built || Math.abs(now - built.at) > HOUR) {
    const networks = { norvix: build('norvix', now), 'norvix-test': build('norvix-test', now) };
    built = { at: now, networks };
  }
  return {
    norvix: built.networks.norvix.copy(clock.now),
    'norvix-test': built.networks['norvix-test'].copy(clock.now),
  };
}

/** Lets everything happen that has happened by now, each thing at its own time. */
function build(name: NetworkName, now: number): Chain {
  let time = now - AGE;
  const chain = genesis(name, () => time);
  addProducers(chain);
  addResidents(chain, name);
  const story = [...introductions(chain, 395), ...STORIES[name]];
  for (const event of story.sort((a, b) => b.daysAgo - a.daysAgo)) {
    time = now - event.daysAgo * DAY;
    chain.execute(event.contract, event.name, event.data, event.by);
  }
  time = now;
  if (name === 'norvix') {
    fillPurse(chain, 'colin', 500);
    sendLookalike(chain, 'alice');
    fillStorage(chain, 'felix');
  }
  return chain;
}

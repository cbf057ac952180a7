/*
 * Serves the sample site: `/state` runs a pressed button, collects the wallet's responses and
 * returns the cards and events as JSON, while other paths return the page. Each world has its own
 * shop, opened by its first state request and reused afterwards.
 */
import { encodeQR } from 'qr';
import { Reply } from '../reply';
import type { Service } from '../service';
import type { World } from '../world';
import type { CreateDemo, Demo, DemoEvent } from './demo';
import { evmDemo } from './evmDemo';
import { norvixDemo } from './norvixDemo';
import { page } from './page';

const demos: CreateDemo[] = [norvixDemo, evmDemo];

/** The state of the site, which is a shop. */
interface Shop {
  cards: Demo[];
  /** The events, newest first. */
  events: (DemoEvent & { qrCode?: string })[];
  report(event: DemoEvent): void;
}

/**
 * Weak keys let a shop be collected together with its world.
 */
const shops = new WeakMap<World, Shop>();

function openShop(origin: string, world: World): Shop {
  const events: Shop['events'] = [];
  const report = (event: DemoEvent) =>
    void events.unshift({
      ...event,
      qrCode: event.link && encodeQR(event.qrContent ?? event.link, 'svg'),
    });
  const cards = demos.map((create) => create(origin, report));
  for (const card of cards) world.onStop.push(() => card.stop?.());
  return { cards, events, report };
}

/**
 * A small site that sends requests to the wallet. The page is only its display: the keys are in this
 * process.
 */
export const requesterService: Service = {
  name: 'requester',
  async handle({ method, path, headers, body, world }) {
    if (path !== '/state') return new Reply(200, page, 'text/html; charset=utf-8');
    // The origin comes from the Host header of the request that opens the shop; later requests do
    // not change it.
    const shop = shops.get(world) ?? openShop(`http://${headers.host}`, world);
    shops.set(world, shop);
    try {
      if (method === 'POST') {
        const { card, button } = body as { card: number; button: string };
        // An unknown card or label does nothing.
        await shop.cards[card]?.buttons[button]?.();
      }
      await Promise.all(shop.cards.map((card) => card.refresh?.()));
    } catch (error) {
      // A failed button or refresh becomes an event, and the state is still returned.
      shop.report({ text: (error as Error).message });
    }
    // Handlers cannot be sent as JSON, so the page gets their labels and posts one back with the
    // card's index.
    const cards = shop.cards.map(({ title, buttons }) => ({ title, labels: Object.keys(buttons) }));
    return { cards, events: shop.events };
  },
};

import {
  buyStorage,
  claim,
  createCollection,
  createTemplate,
  mint,
  type PastEvent,
  pay,
  saveDepositAddress,
  stake,
  unstake,
  verify,
  vote,
} from './events';
import { createFarRangesTemplate, FAR_RANGES_TEMPLATES, mintFarRangesAsset } from './farRanges';
import { PRODUCERS } from './producers';

// The first argument of each event tells how many days ago it happened.

/** Repeats an event every `step` days, from `from` days ago on. */
const every = (from: number, step: number, event: (daysAgo: number) => PastEvent): PastEvent[] =>
  Array.from({ length: Math.ceil(from / step) }, (_, i) => event(from - i * step));

/** These funds stake a quarter of all NVX. The rewards are then about 8 % a year. */
const FUNDS: PastEvent[] = [
  pay(391, 'eosio', 'eosio.vpay', '500000000.0000 NVX', 'Rewards of the first years'),
  ...['norvixfund', 'atlasfund', 'meridianfund'].flatMap((fund, i) => [
    pay(390, 'eosio', fund, '2600000000.0000 NVX'),
    stake(389, fund, '2500000000.0000 NVX'),
    vote(389, fund, PRODUCERS.slice(i * 4, i * 4 + 16)),
  ]),
];

const ALICE: PastEvent[] = [
  verify(188, 'alice'),
  pay(190, 'eosio', 'brightsoft', '250000.000000 XUSDC'),
  ...every(180, 30, (day) => pay(day, 'brightsoft', 'alice', '1850.000000 XUSDC', 'Salary')),
  ...every(179, 30, (day) => pay(day, 'alice', 'lakeside', '620.000000 XUSDC', 'Rent')),
  pay(175, 'eosio', 'alice', '12500.0000 NVX', 'Welcome to Norvix'),
  ...every(170, 9, (day) => pay(day, 'alice', 'cornercafe', '37.5000 NVX', 'Coffee and cake')),
  stake(160, 'alice', '5000.0000 NVX'),
  vote(160, 'alice', PRODUCERS.slice(2, 6)),
  claim(120, 'alice'),
  claim(75, 'alice'),
  claim(21, 'alice'),
  unstake(0.5, 'alice', '250.0000 NVX'),
  pay(150, 'eosio', 'alice', '0.04210000 XBTC', 'BTC:mainnet'),
  pay(140, 'eosio', 'alice', '0.75000000 XETH', 'ETH:mainnet'),
  pay(130, 'eosio', 'alice', '2400.0000 BRIM'),
  pay(125, 'eosio', 'alice', '310.00000000 QOR'),
  pay(60, 'alice', 'bruno', '120.000000 XUSDC', 'Concert tickets'),
  pay(58, 'bruno', 'alice', '35.000000 XUSDC', 'My share of dinner'),
  pay(33, 'alice', 'flowershop', '64.5000 NVX', 'Birthday flowers for Carol'),
  pay(12, 'carol', 'alice', '250.0000 NVX', 'Thank you! 🎂'),
  pay(2, 'alice', 'carol', '0.00125000 XBTC', 'Savings plan'),
  pay(0.1, 'zoe', 'alice', '15.0000 NVX', 'Lunch'),
  saveDepositAddress(100, 'alice', 'Stellar', 'GSANDBOXALICE7QJ3X5N2USDCDEPOSIT?memo=40127'),
  saveDepositAddress(100, 'alice', 'Bitcoin', 'bc1qsandboxalicedeposit0000000000000000000'),
];

const OTHERS: PastEvent[] = [
  verify(150, 'carol'),
  pay(185, 'eosio', 'bruno', '8000.0000 NVX'),
  pay(185, 'eosio', 'bruno', '900.000000 XUSDC'),
  stake(150, 'bruno', '2000.0000 NVX'),
  vote(150, 'bruno', PRODUCERS.slice(7, 9)),
  unstake(3, 'bruno', '250.0000 NVX'),

  pay(185, 'eosio', 'carol', '6000.0000 NVX'),
  stake(140, 'carol', '3000.0000 NVX'),
  vote(140, 'carol', PRODUCERS.slice(10, 14)),
  claim(0.1, 'carol'),
  pay(100, 'eosio', 'carolbakery', '4200.000000 XUSDC'),
  pay(90, 'eosio', 'carolsavings', '0.31000000 XBTC'),
  ...every(48, 6, (day) => pay(day, 'carolbakery', 'carolsavings', '85.000000 XUSDC', 'Savings')),

  pay(80, 'eosio', 'dana', '1500.0000 NVX'),
  pay(80, 'eosio', 'dana', '300.000000 XUSDC'),

  pay(70, 'eosio', 'felix', '900.0000 NVX'),
  pay(70, 'eosio', 'felix', '250.000000 XUSDC'),
  // The storage of a new balance is charged to the sender, until its owner makes a payment from it. felix
  // must do that before his storage is full (`fillStorage`).
  pay(65, 'felix', 'cornercafe', '12.0000 NVX'),
  pay(64, 'felix', 'flowershop', '20.000000 XUSDC'),

  pay(50, 'eosio', 'zoe', '400.0000 NVX'),
  pay(50, 'eosio', 'quietbuyer', '50000.000000 XUSDC'),
];

const art = (name: string, desc: string, edition: string) => ({
  name,
  desc,
  image: `Qm${name.replaceAll(' ', '')}`,
  edition,
});

/** The templates get the ids 1 to 4. */
const ALICES_ART: PastEvent[] = [
  pay(210, 'eosio', 'pixelpress', '500.0000 NVX'),
  buyStorage(209, 'pixelpress', 100_000),
  createCollection(200, 'harbourart', 'harbourlight', {
    name: 'Harbour Light',
    img: 'QmHarbourLight',
    description: 'Twelve views of one harbour.',
  }),
  createTemplate(
    199,
    'harbourart',
    'harbourlight',
    art('Morning Fog', 'Boats before sunrise.', 'First'),
    20,
  ),
  createTemplate(
    198,
    'harbourart',
    'harbourlight',
    art('Low Tide', 'What the sea leaves.', 'First'),
    20,
  ),
  createTemplate(197, 'harbourart', 'harbourlight', {
    name: 'Waves',
    desc: 'Seven seconds of water.',
    video: 'QmWavesFilm',
  }),
  createCollection(196, 'pixelpress', 'pixelpets', {
    name: 'Pixel Pets',
    img: 'QmPixelPets',
    description: 'Small animals in few colours.',
  }),
  createTemplate(
    195,
    'pixelpress',
    'pixelpets',
    art('Sleepy Fox', 'It dreams of berries.', 'Open'),
  ),
  ...[110, 109, 108].map((day) => mint(day, 'harbourart', 'harbourlight', 1, 'alice')),
  mint(107, 'harbourart', 'harbourlight', 2, 'alice'),
  mint(106, 'harbourart', 'harbourlight', 3, 'alice'),
  mint(105, 'pixelpress', 'pixelpets', 4, 'alice'),
  mint(104, 'pixelpress', 'pixelpets', 4, 'bruno'),
];

/** One collection for each letter from A to Y. The first one has more assets than fit on a page. */
const COLINS_ART: PastEvent[] = [...'abcdefghijklmnopqrstuvwxy'].flatMap((letter, i) => {
  const name = `Letter ${letter.toUpperCase()}`;
  const collection = `letters${letter}`;
  const templateId = 5 + i;
  const assets = letter === 'a' ? 60 : 2;
  return [
    createCollection(95, 'pixelpress', collection, {
      name,
      img: `QmLetter${letter.toUpperCase()}`,
      description: `Everything that begins with ${letter.toUpperCase()}.`,
    }),
    createTemplate(
      94,
      'pixelpress',
      collection,
      art(`${name} in Blue`, 'A letter, drawn by hand.', 'Open'),
    ),
    ...Array.from({ length: assets }, () =>
      mint(93, 'pixelpress', collection, templateId, 'colin'),
    ),
  ];
});

/** The number of templates that exist before the first one of "Far Ranges". */
const EARLIER_TEMPLATES = 29;

/** A collection with more templates than fit on a page. colin has an asset of each. */
const COLINS_RANGES: PastEvent[] = [
  pay(96, 'eosio', 'pixelpress', '50000.0000 NVX'),
  buyStorage(96, 'pixelpress', 1_500_000),
  createCollection(95, 'pixelpress', 'farranges', {
    name: 'Far Ranges',
    img: 'QmRange3',
    description: 'A walk to the north, in one print for every evening on the way.',
  }),
  ...Array.from({ length: FAR_RANGES_TEMPLATES }, (_, i) => [
    createFarRangesTemplate(93.8, i),
    mintFarRangesAsset(93.5, EARLIER_TEMPLATES + 1 + i),
  ]).flat(),
];

/** The events that happened on each network before the sandbox starts. */
export const PAST_EVENTS = {
  norvix: [...FUNDS, ...ALICE, ...OTHERS, ...ALICES_ART, ...COLINS_ART, ...COLINS_RANGES],
  'norvix-test': [
    ...FUNDS,
    pay(40, 'eosio', 'alice', '10000.0000 NVX', 'Test money'),
    pay(40, 'eosio', 'alice', '1000.000000 XUSDC', 'Test money'),
    pay(40, 'eosio', 'tina', '500.0000 NVX', 'Test money'),
    pay(39, 'alice', 'tina', '25.0000 NVX', 'Does this work?'),
  ],
} satisfies Record<string, PastEvent[]>;

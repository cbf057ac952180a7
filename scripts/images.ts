import { writeFile } from 'node:fs/promises';
import path from 'node:path';
import { chromium } from '@playwright/test';
import { EMBLEM } from '../src/components/Icons/emblem';
import {
  TAVRO_GRADIENT_LINE,
  TAVRO_GRADIENT_STOPS,
  TAVRO_LETTER,
} from '../src/components/Icons/tavro';
import { findBrowser } from './browser.mjs';

// This script renders the PNG files in `assets`. Run it with `npx tsx scripts/images.ts`.

const attributes = (record: object) =>
  Object.entries(record)
    .map(([name, value]) => `${name.replace('stopColor', 'stop-color')}="${value}"`)
    .join(' ');
const tavroGradient = (id: string, degrees: number) =>
  `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" ${attributes(TAVRO_GRADIENT_LINE)}
    gradientTransform="rotate(${degrees} 20 20)">
    ${TAVRO_GRADIENT_STOPS.map((stop) => `<stop ${attributes(stop)}/>`).join('')}
  </linearGradient>`;

/** The logos of the networks: a mark on a disc with a diameter of 40 units. */
const networks = [
  {
    file: 'nvx',
    colour: '#1a1a1a',
    mark: `<path transform="translate(7.5 11.5) scale(.41)" d="${EMBLEM}"/>`,
  },
  {
    file: 'tavro',
    colour: 'url(#tavro)',
    mark: `<path d="${TAVRO_LETTER}"/><rect x="24.5" y="25" width="5" height="5" rx="1"/>`,
  },
  {
    file: 'tavrol2',
    colour: 'url(#tavrol2)',
    mark: `<path transform="translate(-3 0)" d="${TAVRO_LETTER}"/>
      <path class="line" d="M22.4 22.4a4 4 0 0 1 7.6 1.5c0 2.6-4.6 4-7.2 6.1h7.4"/>`,
  },
  {
    file: 'eth',
    colour: '#56699c',
    mark: `<path d="M19.3 7.3a.8.8 0 0 1 1.4 0l7.6 12.2a.8.8 0 0 1-.3 1.1l-7.6 4.4a.8.8 0 0 1-.8 0L12 20.6a.8.8 0 0 1-.3-1.1Z"/>
      <path d="M12.9 24.6l6.7 3.9a.8.8 0 0 0 .8 0l6.7-3.9a.6.6 0 0 1 .8.9l-7.2 7.4a1 1 0 0 1-1.4 0l-7.2-7.4a.6.6 0 0 1 .8-.9Z"/>`,
  },
  {
    file: 'optimism',
    colour: '#ee3a4c',
    mark: `<path d="M12.5 24a7.5 7.5 0 0 1 15 0Z"/>
      <path class="line" d="M9 28h22M20 12.5V10M12 15.8 10.2 14M28 15.8 29.8 14"/>`,
  },
].flatMap(({ file, colour, mark }) => [
  {
    file: `networksLogos/${file}`,
    size: 120,
    drawing: `<circle cx="20" cy="20" r="20" fill="${colour}"/>
      <g style="--mark:#fff">${mark}</g>`,
  },
  // The logo of a test network is the same mark in a ring.
  {
    file: `networksLogos/${file}-testnet`,
    size: 120,
    drawing: `<circle cx="20" cy="20" r="18.5" fill="#fff" stroke="${colour}" stroke-width="3"/>
      <g style="--mark:${colour}" transform="translate(3 3) scale(.85)">${mark}</g>`,
  },
]);

const images = [
  ...networks,
  {
    file: 'defaultUserAvatar',
    size: 240,
    drawing: `<rect width="40" height="40" fill="#e6e6e6"/>
      <g style="--mark:#959595"><circle cx="20" cy="15.5" r="7"/><path d="M6 40a14 14 0 0 1 28 0Z"/></g>`,
  },
  {
    file: 'defaultToken',
    size: 120,
    drawing: `<circle cx="20" cy="20" r="20" fill="#959595"/>
      <circle class="line" cx="20" cy="20" r="13.5" style="stroke-width:2"/>
      <path d="M19 14.4a1.4 1.4 0 0 1 2 0l4.6 4.6a1.4 1.4 0 0 1 0 2l-4.6 4.6a1.4 1.4 0 0 1-2 0L14.4 21a1.4 1.4 0 0 1 0-2Z"/>`,
  },
  {
    file: 'emptyImage',
    size: 480,
    drawing: `<rect width="40" height="40" fill="#e6e6e6"/>
      <g style="--mark:#b3b3b3;--line:1.2">
        <rect class="line" x="12" y="13" width="16" height="14" rx="2"/>
        <circle class="line" cx="16.3" cy="17.3" r="1.3"/>
        <path class="line" d="M12.5 25.5l4.5-4.3 2.7 2.5 3.5-3.7 4.6 4.5"/>
      </g>`,
  },
];

/** The initials that replace the logos of exchanges. Like avatars, they are stored in base64. */
const exchanges = {
  tavroPay: ['url(#tavro)', TAVRO_LETTER],
  kucoin: ['#1f9d84', 'M15 12v16M26 12l-8 8 8 8'],
  bithumb: ['#e8702a', 'M15 12v16h6a4 4 0 0 0 0-8h-6h5a4 4 0 0 0 0-8Z'],
  gateio: ['#2f5be0', 'M25.5 14.2A8 8 0 1 0 28 20h-7'],
  hitBTC: ['#1c7fb5', 'M14 12v16M26 12v16M14 20h12'],
  coinEx: ['#12a5a0', 'M26 14.3a8 8 0 1 0 0 11.4'],
  MEXC: ['#20357a', 'M12 27V13l8 9 8-9v14'],
};

const page = (drawing: string) => `
  <style>
    body { margin: 0; line-height: 0 }
    svg, g { fill: var(--mark, #fff) }
    .line { fill: none; stroke: var(--mark, #fff); stroke-width: var(--line, 2.8);
      stroke-linecap: round; stroke-linejoin: round }
  </style>
  <svg viewBox="0 0 40 40">
    <defs>${tavroGradient('tavro', 0)}${tavroGradient('tavrol2', 180)}</defs>
    ${drawing}
  </svg>`;

async function renderImages(): Promise<void> {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const view = await browser.newPage();
  for (const { file, size, drawing } of images) {
    await view.setViewportSize({ width: size, height: size });
    await view.setContent(page(drawing));
    const target = path.join(__dirname, '../assets', `${file}.png`);
    await view.screenshot({ path: target, omitBackground: true });
  }
  const logos: Record<string, string> = {};
  await view.setViewportSize({ width: 96, height: 96 });
  for (const [name, [colour, letter]] of Object.entries(exchanges)) {
    // The Tavro letter is a filled shape, and the other initials are drawn as lines.
    const mark = `<path class="${letter === TAVRO_LETTER ? '' : 'line'}" d="${letter}"/>`;
    await view.setContent(page(`<rect width="40" height="40" fill="${colour}"/>${mark}`));
    logos[name] = (await view.screenshot()).toString('base64');
  }
  const json = `${JSON.stringify(logos, null, 2)}\n`;
  await writeFile(path.join(__dirname, '../assets/exchangeLogos.json'), json);
  await browser.close();
}

renderImages().catch((error) => {
  console.error(error);
  process.exit(1);
});

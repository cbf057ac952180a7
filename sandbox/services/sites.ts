/*
 * Answers requests for websites with one generated HTML page, or with an SVG logo if the path is
 * that of a token image. The first part of the path becomes the title, and the rest and the query
 * become the content, all passed through `escapeHtml`.
 */
import { Reply } from '../reply';
import type { Service, ServiceRequest } from '../service';
import { tokenLogo } from './images/logos';

/**
 * A single pass replaces each sign by its character code, so & becomes &#38; and is not escaped
 * twice.
 */
const escapeHtml = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** Renders the same simple page for every website that the wallet opens. It shows the URL. */
function page({ path, query }: ServiceRequest): Reply {
  // For /block-explorer/tx/12, the title is "Block explorer" and the text "tx / 12".
  const [site = '', ...rest] = path.split('/').filter((part) => part !== '');
  const words = site.replaceAll('-', ' ');
  const name = escapeHtml(words.charAt(0).toUpperCase() + words.slice(1)) || 'Sites';
  const details = [...query].map(
    ([key, value]) => `<dt>${escapeHtml(key)}</dt><dd>${escapeHtml(value)}</dd>`,
  );
  const html = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${name}</title>
<link rel="icon" href="data:,">
<style>
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: #f3f1fa;
    font: 16px/1.5 system-ui, sans-serif; color: #1d1530 }
  main { max-width: 30rem; padding: 2rem; overflow-wrap: anywhere }
  h1 { margin: 0; font-size: 1.8rem }
  dt { color: #77718a; font-size: .85rem }
  dd { margin: 0 0 .5rem }
</style>
<main>
  <h1>${name}</h1>
  <p>${rest.map((part) => escapeHtml(decodeURIComponent(part))).join(' / ')}</p>
  <dl>${details.join('')}</dl>
  <p>This page stands for the real one while the wallet runs in its sandbox.</p>
</main>
</html>`;
  return new Reply(200, html, 'text/html; charset=utf-8');
}

export const siteService: Service = {
  name: 'sites',
  handle: (request) => {
    // The exchange's site also has the logos of its coins.
    const coin = /\/tokens\/(?:xtokens)?(\w+)\.png$/.exec(request.path)?.[1];
    // /tokens/xtokensusdc.png gives the logo of USDC: the prefix is optional and dropped.
    return coin ? new Reply(200, tokenLogo(coin.toUpperCase()), 'image/svg+xml') : page(request);
  },
};

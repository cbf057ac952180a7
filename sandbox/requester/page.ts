/** The page of the sample site. "?web=URL" gives it the URL of the web wallet, for a login. */
export const page = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Carol's Bakery</title>
<link rel="icon" href="data:,">
<style>
  body { max-width: 36rem; margin: 0 auto; padding: 2rem 1rem; background: #fbf6ec;
    font: 16px/1.5 system-ui, sans-serif; color: #2b1d12 }
  h1, h2 { margin: 0 }
  h2 { font-size: 1rem }
  section, li { margin-top: 1rem; padding: 1rem; border-radius: 12px; background: #fff }
  button { margin: .5rem .5rem 0 0; padding: .5rem 1rem; border: 0; border-radius: 2rem;
    background: #b23a48; color: #fff; font: inherit; cursor: pointer }
  ol { padding: 0; list-style: none }
  li { overflow-wrap: anywhere }
  li + li { color: #7d7166; background: none; margin: 0; padding-bottom: 0 }
  svg { display: block; width: 220px }
  code { display: block; font-size: .75rem; color: #7d7166 }
</style>
<h1>Carol's Bakery</h1>
<p>A site that asks the wallet for signatures. Copy a link from here, and give it to a simulated phone
with "Open a link …" beside it, or with "Show a QR code …" while its scanner is open.</p>
<div id="cards"></div>
<section id="web" hidden><h2>Web wallet</h2><button>Log in with the web wallet</button><p></p></section>
<ol id="events" aria-live="polite"></ol>
<script>
  const $ = (selector) => document.querySelector(selector);
  function element(tag, properties, ...children) {
    const made = Object.assign(document.createElement(tag), properties);
    made.append(...children);
    return made;
  }
  const card = ({ title, labels }, index) => element('section', {}, element('h2', {}, title),
    ...labels.map((button) => element('button', { onclick: () => update({ card: index, button }) }, button)));
  const event = ({ text, link, qrContent, qrCode }, age) => element('li', {}, text, ...(link && age === 0 ? [
    element('div', { innerHTML: qrCode }),
    element('code', {}, link),
    element('button', { onclick: () => navigator.clipboard.writeText(link) }, 'Copy the link'),
    ...(qrContent ? [element('button', { onclick: () => navigator.clipboard.writeText(qrContent) }, 'Copy for the scanner')] : []),
  ] : []));

  async function update(press) {
    const response = await fetch('/requester/state', press && { method: 'POST', body: JSON.stringify(press) });
    const { cards, events } = await response.json();
    if ($('#cards').children.length === 0) $('#cards').append(...cards.map(card));
    if ($('#events').children.length !== events.length) $('#events').replaceChildren(...events.map(event));
  }
  update();
  setInterval(update, 700);

  const wallet = new URLSearchParams(location.search).get('web');
  $('#web').hidden = !/^http:/.test(wallet);
  $('#web button').onclick = () => {
    const popUp = open(wallet + '/login', 'wallet', 'width=420,height=800');
    onmessage = ({ origin, data }) => {
      if (origin !== wallet) return;
      const { type, data: user } = JSON.parse(data);
      $('#web p').textContent = type === 'loginSuccess' ? 'Hello, ' + user.actor + '.' : 'The wallet has refused.';
      popUp.close();
    };
  };
</script>
</html>`;

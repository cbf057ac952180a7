/**
 * The portfolio page, for a phone's web view or a frame. Its global `received` stores all messages for
 * tests.
 */
export const page = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Portfolio</title>
<link rel="icon" href="data:,">
<style>
  body { margin: 0; font: 15px/1.4 system-ui, sans-serif; color: #1a1a1a; background: #fff }
  header { padding: 20px 20px 28px; text-align: center; color: #fff; background: #000 }
  h1 { margin: 0; font-size: 34px; font-weight: 600 }
  p { margin: 4px 0 0; font-size: 14px; color: #b3b3b3 }
  main { padding: 0 20px 20px }
  h2 { margin: 22px 0 4px; font-size: 13px; font-weight: 500; color: #757575 }
  ul { margin: 0; padding: 0 }
  li { display: flex; justify-content: space-between; gap: 12px; padding: 10px 0;
    border-bottom: 1px solid #eee }
  li :last-child { color: #757575 }
</style>
<header><h1>&nbsp;</h1><p role="status">Loading…</p></header>
<main></main>
<script>
  // The app passes the token in a script. The simulated iPhone cannot run a script in a frame, so the
  // script is the frame's name there.
  const token = window.__WEBVIEW_TOKEN__ ?? /[0-9a-f-]{36}/.exec(window.name)?.[0];
  const NETWORKS = {
    norvix: 'NVX Network', 'tavro-c': 'Tavro C-chain', 'tavro-p': 'Tavro P-chain',
    'tavro-x': 'Tavro X-chain', tavrol2: 'Tavro L2', ethereum: 'Ethereum', optimism: 'Optimism',
  };
  const status = document.querySelector('p');
  var received = [];
  let filters = { accounts: [], chains: [] };
  let init, loaded;

  function post(type, payload) {
    const text = JSON.stringify({ type, token, payload });
    if (window.ReactNativeWebView) ReactNativeWebView.postMessage(text);
    else parent.postMessage(text, '*');
  }

  function element(tag, ...children) {
    const made = document.createElement(tag);
    made.append(...children);
    return made;
  }

  /** Each Norvix account can be hidden. If all are hidden, the wallet's other holdings are hidden too. */
  function shownSubAccounts({ id, subAccounts }) {
    const isShown = (tag) => !filters.accounts.includes(tag ? id + '::' + tag : id);
    const tags = subAccounts.flatMap(({ tag }) => tag ?? []);
    const isWalletShown = tags.length > 0 ? tags.some(isShown) : isShown();
    return subAccounts.filter(({ chain, tag, holdings }) =>
      holdings.length > 0 && !filters.chains.includes(chain) && (tag ? isShown(tag) : isWalletShown));
  }

  function render() {
    if (!loaded) return;
    const money = (usd) =>
      (usd * loaded.rate).toLocaleString('en', { style: 'currency', currency: init.fiatCurrency });
    const row = ({ symbol, amount, usd }) => element('li',
      element('span', amount.toLocaleString('en', { maximumFractionDigits: 6 }) + ' ' + symbol),
      element('span', money(usd)));
    const shown = loaded.wallets.flatMap(shownSubAccounts);
    const total = shown.flatMap(({ holdings }) => holdings).reduce((sum, { usd }) => sum + usd, 0);
    document.querySelector('h1').textContent = money(total);
    status.textContent = shown.length > 0 ? 'Total balance' : 'Nothing to show';
    document.querySelector('main').replaceChildren(...shown.map(({ chain, tag, address, holdings }) => {
      // "tavro-c-194" ends with the derivation path, which is not shown.
      const network = NETWORKS[chain.split('-', 2).join('-')];
      const owner = tag ?? address.slice(0, 10) + '…' + address.slice(-4);
      return element('section', element('h2', network + ' · ' + owner), element('ul', ...holdings.map(row)));
    }));
  }

  async function load(payload) {
    init = payload;
    const response = await fetch('holdings', { method: 'POST', body: JSON.stringify(payload) });
    if (!response.ok) throw new Error('The holdings cannot be loaded.');
    const found = await response.json();
    if (init !== payload) return;
    loaded = found;
    render();
    const accounts = found.wallets.map(({ id, subAccounts }) => {
      const byChain = {};
      for (const { chain, address, tag } of subAccounts) (byChain[chain] ??= []).push({ address, tag });
      return { id, subAccounts: byChain };
    });
    post('ACCOUNTS_SNAPSHOT', { accounts });
  }

  addEventListener('message', ({ data }) => {
    received.push(data);
    const message = JSON.parse(data);
    if (message.token !== token) return;
    if (message.type === 'SET_FILTERS') {
      filters = message.payload;
      render();
    }
    if (message.type === 'INITIALIZE') {
      load(message.payload).catch((error) => (status.textContent = error.message));
    }
  });
  post('READY');
</script>
</html>`;

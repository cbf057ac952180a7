import { expect, it } from 'vitest';
import { dapps } from './dapps';
import { clientExchanges, exchanges } from './exchanges';

const linksOf = (pair_base: string, pair_quote: string) =>
  Object.entries(exchanges).map(([key, { website, linkGenerator }]) => [
    key,
    linkGenerator?.({ account: 'iq.token' }, { pair_base, pair_quote }).replace(website, '~'),
  ]);

it('returns the page for a pair of tokens on each exchange that has one', () => {
  expect(linksOf('Iq', 'Eos')).toEqual([
    ...['Bithumb', 'OKEx', 'Bitfinex', 'Gate', 'Kraken'].map((key) => [key, undefined]),
    ['Newdex', '~/trade/iq.token-iq-eos'],
    ['DefiBox', '~/'],
    ['PayCash', '~/'],
    ['Chaince', '~/trade/iqeos'],
    ['Dexeos', '~/trade/IQ'],
    ['Hoo', '~/trade/iq-eos'],
    ['Whaleex', '~/trade/Iq_Eos'],
    ['Chainrift', '~/trading?coinpair=Iq/Eos'],
    ['Eosdaq', '~/exchange/Iq_Eos'],
    ['BigONE', '~/trade/Iq-Eos'],
    ['YOLO', '~/swap/eos-iq'],
    ['Bancor', '~/token/Iq'],
    ['Alcor', '~/markets'],
    ['Defis', '~/'],
    ['DolphinSwap', '~/exchange'],
    ...['Norvix', 'TavroX', 'TavroX Swap', 'Coingecko'].map((key) => [key, '~']),
  ]);
});

it('leaves PayCash and TavroX Swap out of `clientExchanges`', () => {
  expect(Object.keys(clientExchanges)).toHaveLength(22);
});

it('encodes symbols, so that they cannot lead to another page', () => {
  expect(linksOf('A/B', 'C&d=e')).toContainEqual([
    'Chainrift',
    '~/trading?coinpair=A%2FB/C%26d%3De',
  ]);
});

it('contains only valid account names', () => {
  const accounts = [...dapps, ...Object.values(exchanges)].flatMap((entry) => entry.accounts);
  expect(dapps).toHaveLength(18);
  expect(accounts.filter((name) => !/^[.1-5a-z]{1,12}$/.test(name))).toEqual([]);
});

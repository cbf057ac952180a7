import { bech32 } from '@scure/base';
import { afterEach, expect, test } from 'vitest';
import { AsyncWrapperStorage } from '@/lib/asyncWrapperStorage';
import { selectNetwork } from '@/store/selectors/testState';
import type { ChainName } from '@/types/chains';
import { findExchange } from './exchanges';
import { readAddress } from './readAddress';
import { getRecentRecipientsByChain, storeRecentRecipientForChain } from './recentRecipients';
import { getLocalVerifiedSuggestions, orderSearchResults } from './searchResults';

afterEach(() => AsyncWrapperStorage.removeItem('recentRecipients'));

const EVM = '0x5aAeb6053F3E94C9b9A09f33669435E7Ef1BeAed';
const BITCOIN = 'bc1qar0srrr7xfkvy5l643lydnw9re59gtzzwf5mdq';
const TAPROOT = 'bc1p5cyxnuxmeuwuvkwfem96lqzszd02n6xdcjrs20cac6yqjjwudpxqkedrcr';
const RIPPLE = 'rHb9CJAWyB4rj91VRWn96DkukG';
const STELLAR = 'GBH4TZYZ4IRCPO44CBOLFUHULU2WGALXTAVESQA6432MBJMABBB4GIYI';
const SOLANA = '7xKXtg2CW87d97TXJSDpbD5jBkheTqA83TZRuJosgAsU';
const onX = (hrp: string) => `X-${bech32.encodeFromBytes(hrp, new Uint8Array(20))}`;

test.each<[ChainName, chain: string, text: string, expected: string | RegExp]>([
  ['norvix', 'Bitcoin', ` bitcoin:${BITCOIN}?amount=0.1 `, BITCOIN],
  ['norvix', 'Bitcoin', `\u2068${BITCOIN}\u200b`, BITCOIN],
  ['norvix', 'Bitcoin', BITCOIN.replace('c', '\u0441'), /not a valid Bitcoin/],
  ['norvix', 'Bitcoin', BITCOIN.slice(0, -1), /not a valid Bitcoin/],
  ...[TAPROOT, '1A1zP1eP5QGefi2DMPTfTL5SLmv7DivfNa', BITCOIN.toUpperCase()].map(
    (address): [ChainName, string, string, string] => ['norvix', 'Bitcoin', address, address],
  ),
  ['norvix', 'Bitcoin', 'bitcoin:bc1qxy:9', /not a valid Bitcoin/],
  ['norvix', 'Stellar', 'GABC?memo=7', /not a valid/],
  ['norvix', 'Stellar', STELLAR, STELLAR],
  ['norvix', 'Stellar', SOLANA, /not a valid Stellar/],
  ['norvix', 'Ripple', SOLANA, /not a valid Ripple/],
  ['norvix', 'Ripple', `ripple:${RIPPLE}?dt=7`, /includes a memo/],
  ['norvix', 'Ripple', `ripple:${RIPPLE}?amount=1&destinationTag=7`, /includes a memo/],
  ['norvix', 'Ethereum', `ethereum:${EVM}/transfer?address=0x1`, /not a valid/],
  ['ethereum', 'Ethereum', `ethereum:${EVM}@1`, EVM],
  ['ethereum', 'Ethereum', `ethereum:${EVM}@10`, /not a valid/],
  ['optimism', 'Optimism', `ethereum:${EVM}@10`, EVM],
  ['norvix', 'Ethereum', `ethereum:${EVM}@10`, /names another network/],
  ['ethereum', 'Ethereum', `eth:${EVM}`, EVM],
  ['ethereum', 'Ethereum', `oeth:${EVM}`, /names another network/],
  ['ethereum', 'Ethereum', `base:${EVM}`, /names another network/],
  ['optimism', 'Optimism', `OETH:${EVM}`, EVM],
  ['tavrol2', 'Tavro L2', `eth:${EVM}`, /names another network/],
  ['tavro', 'C-Chain', `eth:${EVM}`, /names another network/],
  ['tavro', 'C-Chain', `tavro:${EVM}`, EVM],
  ['norvix', 'Ethereum', `oeth:${EVM}`, /names another network/],
  ['norvix', 'Polygon', `polygon:${EVM}`, EVM],
  ['norvix', 'Polygon', `matic:${EVM}`, EVM],
  ['norvix', 'Binance (BEP20)', `ethereum:${EVM}@56`, EVM],
  ['norvix', 'Stellar', `ethereum:${EVM}`, /not a valid Stellar/],
  ['norvix', 'Bitcoin', EVM, /not a valid Bitcoin/],
  ['norvix', 'Bitcoin', '@bruno', /not a valid Bitcoin/],
  ['norvix', 'Ethereum', BITCOIN, /not a valid Ethereum/],
  ['norvix', 'EOS', 'bruno', 'bruno'],
  ['norvix', 'EOS', EVM, /not a valid EOS/],
  ['norvix', 'XDC Network', 'xdcabc', 'xdcabc'],
  ['norvix', 'A new chain', EVM, EVM],
  ['norvix', 'Litecoin', 'bitcoin:3abc', /not a valid Litecoin/],
  ['norvix', 'Litecoin', BITCOIN, /not a valid Litecoin/],
  ['norvix-test', 'Bitcoin (Testnet)', `bitcoin:${BITCOIN}`, BITCOIN],
  ['norvix', 'Ripple', `xrpl:${RIPPLE}`, RIPPLE],
  ['ethereum', 'Ethereum', EVM.replace('aA', 'aa'), /not a valid/],
  ['ethereum', 'Ethereum', 'alice', /not a valid/],
  ['tavro', 'C-Chain', `C-${EVM}`, `C-${EVM}`],
  ['tavro', 'C-Chain', EVM.slice(0, -1), /Not a valid C chain/],
  ['tavro', 'C-Chain', 'X', /begins with "0x"/],
  ['tavro', 'X-Chain', onX('tavro'), onX('tavro')],
  ['tavro', 'X-Chain', `tavro:${onX('tavro')}?memo=7`, /includes a memo/],
  ['tavro-test', 'X-Chain', onX('tavro'), /^Invalid address\.$/],
  ['tavro', 'X-Chain', EVM, /other X addresses/],
  ['tavro', 'P-Chain', onX('tavro'), /X or C addresses/],
])('on %s, for %s, "%s" gives %s', (network, chain, text, expected) => {
  selectNetwork(network);
  if (typeof expected === 'string') expect(readAddress(text, chain)).toBe(expected);
  else expect(() => readAddress(text, chain)).toThrow(expected);
});

test.each([
  ['kucoindotnvx', '0123456789', ['012345678', '01234567890', '0123456789 ', '0123456789\n']],
  ['bithumbnvxr1', '1001234567', ['2001234567']],
  ['gatedeposit', 'abcdef0123456789', ['Abcdef0123456789']],
  ['coinex1x1dep', 'Abcdef0123456789abcdef', ['']],
])('%s accepts the memo %s, but not %j', (account, valid, invalid) => {
  const accepted = [valid, ...invalid].filter((memo) => findExchange(account)?.memoValidator(memo));
  expect(accepted).toEqual([valid]);
});

test.each([
  // "+" stands for a verified account.
  ['k', 'ka', 'k ka'],
  ['ku', 'kub+ kuc kucoindotnvx kud+', 'kucoindotnvx ku kud kub kuc'],
  ['bruno', 'bruno bruno1+ carol+', 'bruno bruno1'],
  ['gate', 'kurt+', 'gatedeposit'],
  // Strangers have registered the names of exchanges.
  ['gateio', 'gateio+', 'gatedeposit'],
  ['kucoin', 'kucoin+ kucoinpay+', 'kucoindotnvx'],
  ['coinbase', 'coinbase+ coinbasepay+', ''],
  ['krakenfan', 'krakenfan', 'krakenfan'],
  ['bob', 'bob bobby', 'bob bobby'],
  ['bob..', 'bobby', 'bob bobby'],
  ['me', 'me mel', 'mexcbrimbrim mel'],
  ['norvix.w', 'norvix.wood norvix.wrap', 'norvix.w norvix.wood'],
  ['zz', '', ''],
])('a search for "%s" that finds [%s] shows [%s]', (query, names, expected) => {
  const found = (names.match(/\S+/g) ?? []).map((name) => ({
    acc: name.replace('+', ''),
    verified: name.endsWith('+') ? 1 : 0,
  }));
  const suggestions = getLocalVerifiedSuggestions(query);
  const shown = orderSearchResults({ query, found, suggestions, ownAccount: 'me' });
  expect(shown.map(({ acc }) => acc).join(' ')).toBe(expected);
});

test('keeps the last 15 recipients of each chain, apart from those on test networks, and replaces a saved list that is invalid', async () => {
  await AsyncWrapperStorage.setItem('recentRecipients', '{"Norvix": [');
  await storeRecentRecipientForChain({ acc: EVM }, 'Ethereum');
  for (const acc of 'abcdefghijklmnopc') await storeRecentRecipientForChain({ acc }, 'Norvix');
  const recent = await getRecentRecipientsByChain('Norvix');
  expect(recent.map(({ acc }) => acc).join('')).toBe('cponmlkjihgfedb');
  expect(await getRecentRecipientsByChain('Ethereum')).toEqual([{ acc: EVM }]);

  selectNetwork('norvix-test');
  expect(await getRecentRecipientsByChain('Norvix')).toEqual([]);
});

test('a withdrawal does not offer an address that was paid on the EVM network itself', async () => {
  selectNetwork('ethereum');
  await storeRecentRecipientForChain({ acc: EVM }, 'Ethereum');
  expect(await getRecentRecipientsByChain('Ethereum')).toEqual([{ acc: EVM }]);

  // It can be the deposit address of the user's Norvix account.
  selectNetwork('norvix');
  expect(await getRecentRecipientsByChain('Ethereum')).toEqual([]);
});

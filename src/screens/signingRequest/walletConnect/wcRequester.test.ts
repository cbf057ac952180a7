import { expect, test } from 'vitest';
import { TOLVANE_URL } from '@/services/networks/endpoints';
import type { WcProposalEvent, WcRequestEvent } from '@/types/signingRequests';
import { proposalRequester, sessionRequester } from './wcRequester';

const proposal = (verified?: object, metadata: unknown = {}) =>
  ({
    params: { proposer: { metadata } },
    verifyContext: verified && { verified },
  }) as WcProposalEvent;

test.each([
  [{ validation: 'VALID' }, undefined, undefined],
  [{ validation: 'VALID', origin: 'null' }, 'caution', 'Unknown Domain', 'data:,'],
  [{ validation: 'VALID', isScam: true }, 'danger', 'Known Security Risk'],
  [{ validation: 'INVALID', origin: TOLVANE_URL }, undefined, undefined],
  // In this case the origin is only the site's own claim.
  [{ validation: 'UNKNOWN', origin: TOLVANE_URL }, 'caution', 'Unknown Domain'],
])(
  'with the verdict %j the sheet has the badge %s and the warning %s',
  (verified, badge, title, url = 'https://bakery.example') => {
    const requester = proposalRequester(proposal(verified, { url }));
    expect([requester.badge, requester.warning?.title]).toEqual([badge, title]);
  },
);

test('a site without a verdict and with invalid metadata is unknown, and the user is warned', () => {
  expect(proposalRequester(proposal(undefined, { name: {}, url: 7, icons: 'x' }))).toMatchObject({
    title: 'Unknown Requestor',
    description: 'An Unknown Requestor wants to connect to your wallet',
    warning: { look: 'danger' },
  });
});

test.each([
  ['https://bakery.example/shop?now', 'https://bakery.example'],
  // U+2800 is an invisible character.
  [`https://bakery.example${'\u2800'.repeat(40)}@thief.example`, 'https://thief.example'],
  // DNS does not allow such a long host name.
  [`https://${'bakery.example.'.repeat(40)}thief.example`, ''],
  ['javascript://bakery.example/%0asteal()', ''],
])('only the origin of the URL %j is shown', (url, origin) => {
  const request = { params: { request: { method: 'personal_sign' } } } as WcRequestEvent;
  expect(proposalRequester(proposal(undefined, { url })).subtitle).toBe(origin);
  // An earlier version of the app may have saved such a URL.
  expect(sessionRequester(request, { name: '', url, icons: [] }).subtitle).toBe(origin);
});

test('the sheet of a payment has no long names, which would push the amount off the screen', () => {
  const request = { params: { request: { method: 'eth_sendTransaction' } } } as WcRequestEvent;
  const site = { name: 'gift '.repeat(40), url: `https://${'gift.'.repeat(40)}thief.example` };
  const { title, subtitle } = sessionRequester(request, site);
  expect(title).toHaveLength(41);
  expect(subtitle).toMatch(/^….{47}thief\.example$/);
});

test.each([
  ['bakery.example', undefined],
  ['https://bakery.example', undefined],
  ['bank.example', /to “bank.example”/],
  // This host only ends like that of the site.
  ['example', /to “example”/],
])('a request to sign a log-in at %s has the warning %s', (host, description) => {
  const text = `${host} wants you to sign in with your Ethereum account:\n0x12`;
  const request = { method: 'personal_sign', params: [text] };
  const event = { params: { request }, verifyContext: { verified: { validation: 'VALID' } } };
  const site = { url: 'https://bakery.example' };
  const { warning } = sessionRequester(event as unknown as WcRequestEvent, site);
  if (description) expect(warning?.description).toMatch(description);
  else expect(warning).toBeUndefined();
});

const account = `0x${'a1'.repeat(20)}`;
const word = (value: number) => value.toString(16).padStart(64, '0');
const typedData = (domain: object) => ({
  method: 'eth_signTypedData_v4',
  params: [
    account,
    {
      domain,
      types: { Permit: [{ name: 'value', type: 'uint256' }] },
      primaryType: 'Permit',
      message: { value: '7' },
    },
  ],
});
const message = (text: string) => ({ method: 'personal_sign', params: [text, account] });
const tokenCall = (selector: string, amount: number) => ({
  method: 'eth_sendTransaction',
  params: [{ to: account, data: `0x${selector}${word(5)}${word(amount)}` }],
});

test.each([
  ['a permit', typedData({ verifyingContract: account }), true],
  ['data for no contract', typedData({ name: 'Bakery' }), false],
  ['a hash', message(`0x${'8b'.repeat(32)}`), true],
  ['a text as long as a hash', message('Log in at bakery.example, please'), false],
  ['an approval', tokenCall('095ea7b3', 7), true],
  ['the end of an approval', tokenCall('095ea7b3', 0), false],
  ['a payment', tokenCall('a9059cbb', 7), false],
])('the sheet of %s warns of others who could take coins, or not', (_, request, isWarned) => {
  const event = { params: { request }, verifyContext: { verified: { validation: 'VALID' } } };
  const site = { url: 'https://bakery.example' };
  const { warning } = sessionRequester(event as unknown as WcRequestEvent, site);
  expect(warning?.description.includes('others can take your coins') ?? false).toBe(isWarned);
});

const payment = { method: 'eth_sendTransaction', params: [{ to: account, value: '0x7' }] };
test.each([
  ['a payment in coins', payment, true],
  ['a payment in tokens', tokenCall('a9059cbb', 7), true],
  ["a payment by DAI's second way", tokenCall('b753a98c', 7), true],
  ['the transfer of an NFT', tokenCall('42842e0e', 7), true],
  ['an approval', tokenCall('095ea7b3', 7), false],
  ['a message', message('Hello'), false],
])('the button of %s says that coins are sent, or not', (_, request, isPayment) => {
  const event = { params: { request } } as unknown as WcRequestEvent;
  const site = { name: 'Cancel this payment?', url: 'https://bakery.example' };
  expect(sessionRequester(event, site).isPayment).toBe(isPayment);
});

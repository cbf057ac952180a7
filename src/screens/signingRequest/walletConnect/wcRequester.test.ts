import { expect, test } from 'vitest';
import { TOLVANE_URL } from '@/services/networks/endpoints';
import type { WcProposalEvent, WcRequestEvent } from '@/types/signingRequests';
import { proposer, sessionRequester } from './wcRequester';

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
])('the verdict %j', (verified, badge, title, url = 'https://bakery.example') => {
  const requester = proposer(proposal(verified, { url }));
  expect([requester.badge, requester.warning?.title]).toEqual([badge, title]);
});

test('a site without a verdict and with invalid metadata is unknown, and the user is warned', () => {
  expect(proposer(proposal(undefined, { name: {}, url: 7, icons: 'x' }))).toMatchObject({
    title: 'Unknown Requestor',
    description: 'An Unknown Requestor wants to connect to your wallet',
    warning: { look: 'danger' },
  });
});

test.each([
  ['https://bakery.example/shop?now', 'https://bakery.example'],
  [`https://bakery.example${'\u2800'.repeat(40)}@thief.example`, 'https://thief.example'],
  [`https://${'bakery.example.'.repeat(40)}thief.example`, ''],
  ['javascript://bakery.example/%0asteal()', ''],
])('of the URL %j only the origin is shown', (url, origin) => {
  const request = { params: { request: { method: 'personal_sign' } } } as WcRequestEvent;
  expect(proposer(proposal(undefined, { url })).subtitle).toBe(origin);
  // An earlier version may have saved such a URL.
  expect(sessionRequester(request, { name: '', url, icons: [] }).subtitle).toBe(origin);
});

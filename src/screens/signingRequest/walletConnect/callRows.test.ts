import { expect, test } from 'vitest';
import { callRows } from './callRows';

test.each([
  ['Mail', true],
  ['PermitWitnessTransferFrom', false],
])('typed data of the type %s have a row for their text: %s', (primaryType, hasText) => {
  const types = { [primaryType]: [{ name: 'contents', type: 'string' }] };
  const data = { types, primaryType, domain: {}, message: { contents: 'Only a log-in' } };
  const request = { method: 'eth_signTypedData_v4', params: [`0x${'12'.repeat(20)}`, data] };
  const labels = callRows({ chainId: 'eip155:1', request }).map(({ label }) => label);
  expect(labels).toContain('Message');
  expect(labels.includes('Contents')).toBe(hasText);
});

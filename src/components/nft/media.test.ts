import { expect, test } from 'vitest';
import { IPFS_URL } from '@/services/networks/endpoints';
import { buildCDNWithIPFSUrl, buildIPFSUrl } from './media';

test.each([
  ['QmHash', 'QmHash'],
  ['QmFolder/a.b/..c.png', 'QmFolder/a.b/..c.png'],
  ['../../admin', 'admin'],
  ['Qm\\..\\%2E%2e/.\t./x', 'Qm/x'],
  ['..?x', ''],
  ['.. ', ''],
  ['javascript:alert(1)', 'javascript:alert(1)'],
])('the hash %j stays inside the gateway', (hash, path) => {
  expect(new URL(buildIPFSUrl(hash)).href).toBe(`${IPFS_URL}/${path}`);
  expect(new URL(buildCDNWithIPFSUrl(hash)).href).toContain(`/width=50/${IPFS_URL}/${path}`);
});

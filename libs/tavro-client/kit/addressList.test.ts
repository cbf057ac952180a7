import { secp256k1 } from '@noble/curves/secp256k1.js';
import { expect, test } from 'vitest';
import { addressOfPublicKey } from './addresses';
import { HDAddressList } from './addressList';
import { transferOutput } from './formats';
import { HDNode } from './hdNode';
import { KeyTree, TAVRO_ACCOUNT_PATH } from './phrase';
import { offsetPublicKeys } from './pointBatch';

const { Point } = secp256k1;
const key = new KeyTree(`${'abandon '.repeat(11)}about`).nodeAt(`${TAVRO_ACCOUNT_PATH}/0`);

test('addresses that are derived together are the same as those from the private keys', () => {
  const addresses = new HDNode(key).addressesOf(0, 200);
  const oneByOne = addresses.map((_, index) => key.deriveChild(index).publicKey as Uint8Array);
  expect([addresses.length, addresses]).toEqual([200, oneByOne.map(addressOfPublicKey)]);

  const origin = Point.BASE.multiply(123_456_789n);
  const factors = [0n, 1n, 32n, 33n, 63n, 64n, 2n ** 255n, 2n ** 255n - 1n, Point.Fn.ORDER - 1n];
  expect(offsetPublicKeys(origin.toAffine(), factors)).toEqual(
    factors.map((factor) => origin.add(Point.BASE.multiplyUnsafe(factor)).toBytes(true)),
  );
  expect(() => offsetPublicKeys({ x: 1n, y: 1n }, [5n])).toThrow('not on the curve');
});

const upTo = (count: number) => Array.from({ length: count }, (_, index) => index);

test.each([
  ['none used', [], [], 1],
  ['100 used', upTo(100), upTo(100), 3],
  ['19 unused between two', [19, 39, 59], [19, 39, 59], 3],
  // Address 40 is requested on the second page, but a scan with smaller pages would not reach it.
  ['20 unused between two', [19, 40], [19], 2],
])('a scan stops after 20 unused addresses: %s', async (_, used, found, requests) => {
  const branch = new HDNode(key);
  const owners = used.map((index) => branch.addressAt(index));
  const list = new HDAddressList(branch);
  let requestCount = 0;
  const utxos = await list.scan(async (addresses) => {
    requestCount++;
    const held = owners.filter((owner) => addresses.includes(owner));
    const output = (owner: string) => transferOutput('', 1n, owner);
    return {
      used: held,
      utxos: held.map((owner) => ({ txID: '', index: 0, output: output(owner) })),
    };
  });
  expect(utxos.map(({ output }) => output.addresses[0])).toEqual(owners.slice(0, found.length));
  const next = (found.at(-1) ?? -1) + 1;
  expect([list.all.at(-1), requestCount]).toEqual([branch.addressAt(next), requests]);
  // The wallet never shows an address after the 20th.
  expect(list.current).toBe(branch.addressAt(Math.min(next, 19)));
});

import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { expect, test } from 'vitest';
import { decode } from './codec';
import { signedFormat, sortOutputs, type Transaction, TxKind, transferOutput } from './formats';
import { digestOf, recoverSigner, signTransaction, txIDOf } from './signing';

// The wallet and the sandbox share this codec, so a fault in it would not show between them. The expected
// digest and id therefore come from two other implementations.

const privateKey = hexToBytes('01'.padStart(64, '0'));
const own = '751e76e8199196d454941c45d1b3a323f1433bd6';
const assetID = '22'.repeat(32);
const tx: Transaction = {
  kind: TxKind.TRANSFER,
  networkID: 1,
  chainID: '11'.repeat(32),
  inputs: [
    { txID: '33'.repeat(32), index: 0, assetID, amount: 2_000_000_000n, signerIndexes: [0] },
  ],
  outputs: sortOutputs([
    transferOutput(assetID, 1_000_000_000n, '44'.repeat(20)),
    transferOutput(assetID, 999_000_000n, own),
  ]),
  memo: '6869',
};
const signed = signTransaction(tx, [own], () => privateKey);

test('a transfer has the known length, digest and id', () => {
  // Two counts and one signature follow the unsigned bytes.
  expect(signed).toHaveLength(291 + 4 + 4 + 65);
  expect(bytesToHex(digestOf(tx))).toBe(
    '2381cdbf8293a416dccf7a952c77a691b9eb6c1056fe0bfc7415c0b475ce462b',
  );
  expect(txIDOf(signed)).toBe('eYE8t6Faj3dRx4MAnLXLtfTE91MyYdyhBWVCraobXpJuLLLag');
});

test('the transaction and its signer can be decoded from the bytes', () => {
  const decoded = decode(signedFormat, signed);
  expect(decoded.tx).toEqual(tx);
  expect(recoverSigner(digestOf(tx), decoded.credentials.flat().join()).address).toBe(own);
});

test('bytes that are missing or left over are refused', () => {
  expect(() => decode(signedFormat, signed.slice(0, -1))).toThrow('Too few bytes');
  expect(() => decode(signedFormat, Uint8Array.of(...signed, 0))).toThrow('Too many bytes');
});

test.each([-1n, 2n ** 64n])('the amount %s is not wrapped around', (amount) => {
  const outputs = [transferOutput(assetID, amount, own)];
  expect(() => digestOf({ ...tx, outputs })).toThrow('Number out of range');
});

import { getAddress, Interface } from 'ethers';
import { expect, test } from 'vitest';
import { tokenCallLines } from './tokenCallLines';

const [ALICE, BOB] = ['a1', 'b0'].map((byte) => getAddress(`0x${byte.repeat(20)}`));
const encode = (call: string, ...values: unknown[]) =>
  new Interface([`function ${call}`]).encodeFunctionData(call, values);

test.each([
  ['transfer(address,uint256)', { to: BOB, amount: 7 }],
  ['transferFrom(address,address,uint256)', { from: ALICE, to: BOB, 'amount or tokenId': 7 }],
  ['safeTransferFrom(address,address,uint256)', { from: ALICE, to: BOB, tokenId: 7 }],
  ['safeTransferFrom(address,address,uint256,bytes)', { from: ALICE, to: BOB, tokenId: 7 }, '0x'],
  [
    'safeTransferFrom(address,address,uint256,uint256,bytes)',
    { from: ALICE, to: BOB, id: 7, amount: 5 },
    '0x',
  ],
  [
    'safeBatchTransferFrom(address,address,uint256[],uint256[],bytes)',
    { from: ALICE, to: BOB },
    [7],
    [5],
    '0x',
  ],
  ['transferAndCall(address,uint256,bytes)', { to: BOB, amount: 7 }, '0x'],
  ['push(address,uint256)', { to: BOB, amount: 7 }],
  ['move(address,address,uint256)', { from: ALICE, to: BOB, amount: 7 }],
  ['transferShares(address,uint256)', { to: BOB, shares: 7 }],
  ['approve(address,uint256)', { spender: BOB, 'amount or tokenId': 2n ** 256n - 1n }],
  ['approve(address,address,uint160,uint48)', { token: ALICE, spender: BOB, amount: 7 }, 99],
  ['increaseAllowance(address,uint256)', { spender: BOB, amount: 7 }],
  ['increaseApproval(address,uint256)', { spender: BOB, amount: 7 }],
  ['setApprovalForAll(address,bool)', { operator: BOB, approved: true }],
])('%s is shown with its arguments', (call, values, ...others) => {
  expect(tokenCallLines(encode(call, ...Object.values(values), ...others))).toEqual([
    call.split('(')[0],
    ...Object.entries(values).map(([name, value]) => `${name}: ${value}`),
  ]);
});

test('an approval is recognised even in malformed data, and other data have no lines', () => {
  const data = encode('approve(address,uint256)', BOB, 256);
  const malformedData = [
    `${data}c0ffee`, // too long
    data.slice(0, -2), // too short
    data.replace('095ea7b300', '095ea7b3ff'), // not only zeros between the selector and the address
    `0x${data.slice(2).toUpperCase()}`,
  ];
  for (const malformed of malformedData) {
    const lines = ['approve', `spender: ${BOB}`, 'amount or tokenId: 256'];
    expect(tokenCallLines(malformed)).toEqual(lines);
  }
  expect(tokenCallLines('0xc0ffee')).toEqual([]);
});

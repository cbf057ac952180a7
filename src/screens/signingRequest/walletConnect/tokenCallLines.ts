import { toChecksumAddress } from '@libs/evm/address';

const address = (word: string) => toChecksumAddress(`0x${word.slice(-40)}`);
const number = (word: string) => String(BigInt(`0x${word}`));
const bool = (word: string) => String(BigInt(`0x${word}`) !== 0n);

/** The standard calls that hand over tokens and NFTs, or the right to take them, by their selectors. */
const TOKEN_CALLS = new Map<string, [string, Record<string, (word: string) => string>]>([
  ['0xa9059cbb', ['transfer', { to: address, amount: number }]],
  ['0x23b872dd', ['transferFrom', { from: address, to: address, amount: number }]],
  ['0x42842e0e', ['safeTransferFrom', { from: address, to: address, tokenId: number }]],
  ['0x095ea7b3', ['approve', { spender: address, amount: number }]],
  ['0x39509351', ['increaseAllowance', { spender: address, amount: number }]],
  ['0xa22cb465', ['setApprovalForAll', { operator: address, approved: bool }]],
]);

const SELECTOR = 10;
const WORD = 64;

/**
 * The name and the arguments of such a call; nothing for other data. Read as leniently as old
 * contracts do, or a byte too many or too few would be enough to keep it from the user.
 */
export function tokenCallLines(data: string): string[] {
  const [name, parameters] = TOKEN_CALLS.get(data.slice(0, SELECTOR).toLowerCase()) ?? [];
  if (!name || !parameters) return [];
  const lines = Object.entries(parameters).map(([parameter, read], index) => {
    const start = SELECTOR + index * WORD;
    return `${parameter}: ${read(data.slice(start, start + WORD).padEnd(WORD, '0'))}`;
  });
  return [name, ...lines];
}

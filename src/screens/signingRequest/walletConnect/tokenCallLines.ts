import { toChecksumAddress } from '@libs/evm/address';
import type { EvmToken } from '@libs/evm/types';
import { NumberConverter } from '@/lib/numbers/NumberConverter';

const address = (word: string) => toChecksumAddress(`0x${word.slice(-40)}`);
const number = (word: string) => String(BigInt(`0x${word}`));
const bool = (word: string) => String(BigInt(`0x${word}`) !== 0n);

/** Tokens and NFTs share these calls. "amount: 7" would look like next to nothing, but can be the NFT with this id. */
const AMOUNT_OR_ID = 'amount or tokenId';

/**
 * The calls that are explained to the user, by their selectors. They transfer tokens or NFTs, or
 * let somebody else transfer them.
 */
const TOKEN_CALLS = new Map<string, [string, Record<string, (word: string) => string>]>([
  ['0xa9059cbb', ['transfer', { to: address, amount: number }]],
  ['0x23b872dd', ['transferFrom', { from: address, to: address, [AMOUNT_OR_ID]: number }]],
  ['0x4000aea0', ['transferAndCall', { to: address, amount: number }]],
  // DAI and stETH have more calls that pay with them. One of stETH's shares is worth more than one stETH.
  ['0xb753a98c', ['push', { to: address, amount: number }]],
  ['0xbb35783b', ['move', { from: address, to: address, amount: number }]],
  ['0x8fcb4e5b', ['transferShares', { to: address, shares: number }]],
  ['0x42842e0e', ['safeTransferFrom', { from: address, to: address, tokenId: number }]],
  ['0xb88d4fde', ['safeTransferFrom', { from: address, to: address, tokenId: number }]],
  ['0xf242432a', ['safeTransferFrom', { from: address, to: address, id: number, amount: number }]],
  // The lists of NFTs and amounts follow in the data.
  ['0x2eb2c2d6', ['safeBatchTransferFrom', { from: address, to: address }]],
  ['0x095ea7b3', ['approve', { spender: address, [AMOUNT_OR_ID]: number }]],
  ['0x39509351', ['increaseAllowance', { spender: address, amount: number }]],
  ['0xd73dd623', ['increaseApproval', { spender: address, amount: number }]],
  // The contract Permit2, which many sites use, lets somebody take one of the user's tokens.
  ['0x87517c45', ['approve', { token: address, spender: address, amount: number }]],
  ['0xa22cb465', ['setApprovalForAll', { operator: address, approved: bool }]],
]);

/** The other calls send tokens at once. */
const isPermission = (name: string) => /^(approve|increase|setApproval)/.test(name);

const SELECTOR_LENGTH = 10;
const WORD_LENGTH = 64;

/** Contracts of NFTs report no decimals, and a token may report any number, which would freeze the app. */
const MAX_DECIMALS = 36n;

/** Nobody sees whether a site asks for 100000000 or for 10000000 in a token's smallest unit. */
function inTokens(amount: string, { symbol, decimals }: EvmToken, sign: string): string {
  if (decimals === 0n || decimals > MAX_DECIMALS) return '';
  return ` = ${sign}${new NumberConverter(amount, Number(decimals)).asString} ${symbol}`;
}

/**
 * Returns the name and the arguments of a call in `TOKEN_CALLS`, or an empty list for other data.
 * Data with a byte too many or too few are parsed, too, because old contracts execute them.
 * Otherwise such a byte would hide the call from the user. `token` is the contract that is called, if it is a token.
 */
export function tokenCallLines(data = '', token?: EvmToken): string[] {
  const [name, parameters] = TOKEN_CALLS.get(data.slice(0, SELECTOR_LENGTH).toLowerCase()) ?? [];
  if (!name || !parameters) return [];
  // A site can call itself "Refund: you receive 500 USDC", so the amount of a payment is negative.
  const sign = isPermission(name) ? '' : '-';
  const lines = Object.entries(parameters).map(([parameter, read], index) => {
    const start = SELECTOR_LENGTH + index * WORD_LENGTH;
    const value = read(data.slice(start, start + WORD_LENGTH).padEnd(WORD_LENGTH, '0'));
    const isAmount = parameter === 'amount' || parameter === AMOUNT_OR_ID;
    return `${parameter}: ${value}${isAmount && token ? inTokens(value, token, sign) : ''}`;
  });
  return [name, ...lines];
}

/** Tells whether the call sends the user's own tokens. */
export function sendsTokens(data?: string): boolean {
  const [name] = tokenCallLines(data);
  return name !== undefined && !isPermission(name);
}

/** Tells whether the call lets somebody else transfer the user's tokens or NFTs. Without an amount it ends that right. */
export function isApproval(data?: string): boolean {
  const [name = '', ...lines] = tokenCallLines(data);
  return isPermission(name) && !/: (0|false)$/.test(lines.at(-1) ?? '');
}

import { EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet } from '@libs/evm/evmWallet';
import { hexToBytes } from '@noble/hashes/utils.js';
import { creatorLine } from '@/lib/creatorText';

/** The selector of `decimals()` */
const DECIMALS_SELECTOR = '0x313ce567';
/** The selector of `symbol()` */
const SYMBOL_SELECTOR = '0x95d89b41';
const MAX_SYMBOL_LENGTH = 24;
/** More than `MAX_SYMBOL_LENGTH` characters need. A contract can return megabytes, and cleaning them would freeze the app. */
const MAX_SYMBOL_BYTES = 200;

/**
 * Returns the symbol that the token's contract reports, or the token's address if it reports none. A token that does not
 * report its decimals has none.
 */
export async function readToken({ node, address: from }: EvmWallet, contract: string) {
  const read = async (data: string) => {
    const result = await node.call({ from, to: contract, data }).catch((error) => {
      if (!(error instanceof EvmRefusalError)) throw error;
    });
    return hexToBytes(result?.slice(2) ?? '');
  };
  const [decimals, text] = await Promise.all([
    read(DECIMALS_SELECTOR).then(toNumber),
    read(SYMBOL_SELECTOR).then(decodeString),
  ]);
  const address = `${contract.slice(0, 6)}…${contract.slice(-4)}`;
  return { symbol: creatorLine(text, MAX_SYMBOL_LENGTH) || address, decimals };
}

/**
 * Returns the token's symbol. Throws if the contract reports other decimals than `decimals`, which come from the explorer.
 * The explorer is not trusted here: with a wrong contract or wrong decimals the payment would differ from the confirmed one.
 */
export async function readSymbolAndCheckDecimals(
  wallet: EvmWallet,
  contract: string,
  decimals: number,
): Promise<string> {
  const token = await readToken(wallet, contract);
  if (token.decimals !== BigInt(decimals)) {
    throw new Error(`The token has ${token.decimals} decimals, not ${decimals}. Nothing was sent.`);
  }
  return token.symbol;
}

const WORD_BYTES = 32;

const toNumber = (bytes: Uint8Array): bigint =>
  bytes.subarray(0, WORD_BYTES).reduce((sum, byte) => sum * 256n + BigInt(byte), 0n);

/**
 * Decodes a string from an ABI-encoded result, where its offset and its length precede it. The oldest tokens
 * return only 32 bytes, which are padded with zeros.
 */
function decodeString(bytes: Uint8Array): string {
  const length = Number(toNumber(bytes.subarray(WORD_BYTES)));
  const text =
    bytes.length > WORD_BYTES ? bytes.subarray(2 * WORD_BYTES, 2 * WORD_BYTES + length) : bytes;
  return new TextDecoder().decode(text.subarray(0, MAX_SYMBOL_BYTES)).replace(/\0+$/, '');
}

import { EvmRefusalError } from '@libs/evm/evmNode';
import type { EvmWallet } from '@libs/evm/evmWallet';
import { hexToBytes } from '@noble/hashes/utils.js';
import { creatorLine } from '@/lib/creatorText';

/** The selectors of `decimals()` and `symbol()` */
const [DECIMALS_CALL, SYMBOL_CALL] = ['0x313ce567', '0x95d89b41'] as const;
const MAX_SYMBOL_LENGTH = 24;

/**
 * Returns the token's own symbol, or its address if it has none. The explorer is not trusted here: if it
 * named another contract, or other decimals, the payment would not be what the screen says. A token may
 * lack both functions; its amounts are then whole units.
 */
export async function confirmToken(
  { node, address: from }: EvmWallet,
  contract: string,
  decimals: number,
): Promise<string> {
  const read = async (data: string) => {
    const result = await node.call({ from, to: contract, data }).catch((error) => {
      if (!(error instanceof EvmRefusalError)) throw error;
    });
    return hexToBytes(result?.slice(2) ?? '');
  };
  const [own, symbol] = await Promise.all([
    read(DECIMALS_CALL).then(toNumber),
    read(SYMBOL_CALL).then(toText),
  ]);
  if (own !== BigInt(decimals)) {
    throw new Error(`The token has ${own} decimals, not ${decimals}. Nothing was sent.`);
  }
  const name = creatorLine(symbol, MAX_SYMBOL_LENGTH);
  return name || `${contract.slice(0, 6)}…${contract.slice(-4)}`;
}

const WORD_BYTES = 32;

const toNumber = (bytes: Uint8Array): bigint =>
  bytes.subarray(0, WORD_BYTES).reduce((sum, byte) => sum * 256n + BigInt(byte), 0n);

/**
 * Decodes a string, which is preceded by its offset and its length. The oldest tokens return 32 bytes that
 * are padded with zeros.
 */
function toText(bytes: Uint8Array): string {
  const length = Number(toNumber(bytes.subarray(WORD_BYTES)));
  const text =
    bytes.length > WORD_BYTES ? bytes.subarray(2 * WORD_BYTES, 2 * WORD_BYTES + length) : bytes;
  return new TextDecoder().decode(text).replace(/\0+$/, '');
}

import { base64, hex } from '@scure/base';
import { base64Regex, hexPrefixRegex } from '@/types/patterns';

const asText = (bytes: Uint8Array) => new TextDecoder().decode(bytes);

export const parseMemo = (memo: string): string => asText(base64.decode(memo));

/**
 * Decodes a Tavro memo, which indexers return in base64 or in hexadecimal. The result is empty if
 * the memo is neither.
 */
export function decodeMemo(memo = ''): string {
  try {
    // "0x486921" is valid base64 too, but no text begins with "0x" when it is encoded in base64.
    const isBase64 = base64Regex.test(memo) && !hexPrefixRegex.test(memo);
    return isBase64 ? parseMemo(memo) : asText(hex.decode(memo.replace(hexPrefixRegex, '')));
  } catch {
    return '';
  }
}

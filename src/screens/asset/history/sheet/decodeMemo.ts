import { base64, hex } from '@scure/base';
import { base64Regex, hexPrefixRegex } from '@/types/patterns';

const asText = (bytes: Uint8Array) => new TextDecoder().decode(bytes);

export const parseMemo = (memo: string): string => asText(base64.decode(memo));

/** The text of a Tavro memo, which indexers give in base64 or in hexadecimal; empty if it is neither. */
export function decodeMemo(memo = ''): string {
  try {
    // "0x486921" has the form of base64 too, but no text in base64 begins like that.
    const isBase64 = base64Regex.test(memo) && !hexPrefixRegex.test(memo);
    return isBase64 ? parseMemo(memo) : asText(hex.decode(memo.replace(hexPrefixRegex, '')));
  } catch {
    return '';
  }
}

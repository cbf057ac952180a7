import { isPhraseWord, isValidPhrase } from '@libs/tavro-client/kit/phrase';
import { translate } from '@/translations/translate';
import { ethAddressRegex } from '@/types/patterns';
import { isMnemonicPhrase } from './mnemonic';

export interface TypedKeyAdvice {
  /** The translated advice. It names the position of a wrong word, but never the word. */
  text: string;
  /** The phrase without capitals and all that does not belong to it, if nothing else was wrong. */
  corrected?: string;
}

const publicKeyRegex = /^(PUB_|EOS[1-9A-Za-z]{50})/;

/**
 * Turkish keyboards type the capital of "i" with a dot, and text that was copied from a PDF can contain "fi" as one
 * character. Both look right.
 */
const withPlainLetters = (text: string): string =>
  text.toLowerCase().normalize('NFKD').replace(/\p{M}/gu, '');

/**
 * Explains why a phrase or private key was not accepted. Returns undefined if it is a valid phrase.
 */
export function adviceFor(text: string): TypedKeyAdvice | undefined {
  if (!/\s/.test(text.trim())) {
    const isPublic = publicKeyRegex.test(text) || ethAddressRegex.test(text);
    return { text: translate(isPublic ? 'typedKey.publicKey' : 'typedKey.incomplete') };
  }

  // Many people note the words with their numbers, as the sign-up shows them.
  const words = withPlainLetters(text).match(/\p{L}+/gu) ?? [];
  const unknown = words.findIndex((word) => !isPhraseWord(word));
  if (unknown >= 0) return { text: translate('typedKey.unknownWord', { number: unknown + 1 }) };
  const phrase = words.join(' ');
  if (!isMnemonicPhrase(phrase)) {
    return { text: translate('typedKey.wrongAmount', { amount: words.length }) };
  }
  if (!isValidPhrase(phrase)) return { text: translate('typedKey.wrongOrder') };
  if (phrase === text) return undefined;
  return { text: translate('descriptions.recoveryPhraseInstructions'), corrected: phrase };
}

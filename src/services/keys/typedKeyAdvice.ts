import { findPhraseWord, isPhraseWord, isValidPhrase } from '@libs/tavro-client/kit/phrase';
import { translate } from '@/translations/translate';
import { ethAddressRegex } from '@/types/patterns';
import { isMnemonicPhrase } from './mnemonic';

export interface TypedKeyAdvice {
  /** The translated advice. It names the position of a wrong word, but never the word. */
  text: string;
  /** The phrase as it was probably meant. */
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
  // Many people note the words with their numbers, as the sign-up shows them, or with commas.
  const words = withPlainLetters(text).match(/\p{L}+/gu) ?? [];
  const hasAllWords = isMnemonicPhrase(words.join(' '));
  const unknown = words.findIndex((word) => !isPhraseWord(word));
  const wrongWord = unknown >= 0 && translate('typedKey.unknownWord', { number: unknown + 1 });
  // Steel plates have room for the first four letters of each word.
  const meant = hasAllWords && words.map((word) => findPhraseWord(word) ?? word).join(' ');
  if (meant && isValidPhrase(meant)) {
    if (meant === text) return undefined;
    const rule = translate('descriptions.recoveryPhraseInstructions');
    return { text: wrongWord || rule, corrected: meant };
  }

  if (!/\s/.test(text.trim())) {
    const isPublic = publicKeyRegex.test(text) || ethAddressRegex.test(text);
    return { text: translate(isPublic ? 'typedKey.publicKey' : 'typedKey.incomplete') };
  }
  if (wrongWord) return { text: wrongWord };
  return {
    text: hasAllWords
      ? translate('typedKey.wrongOrder')
      : translate('typedKey.wrongAmount', { amount: words.length }),
  };
}

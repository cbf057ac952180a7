import { visibleText } from '@/lib/visibleText';

const MAX_NAME_LENGTH = 120;
export const MAX_PARAGRAPH_LENGTH = 2000;

/** Shortens and cleans a text that a stranger has written, such as the creator of an NFT or a token. */
export function creatorText(text: string | undefined, maxLength = MAX_NAME_LENGTH): string {
  if (!text) return '';
  const cut = text.length > maxLength ? `${text.slice(0, maxLength)}…` : text;
  return visibleText(cut.replace(/\r\n?/g, '\n').replaceAll('\t', ' '));
}

/** Works like `creatorText`, and also puts the text on one line, for a row or a heading. */
export const creatorLine = (text: string, maxLength?: number): string =>
  creatorText(text.trim().replace(/\s+/g, ' '), maxLength);

/**
 * Works like `creatorLine`, for a name that stands within the wallet's own messages. A longer one could be a whole
 * sentence, such as one that asks for the recovery phrase.
 */
export const creatorName = (text: string): string => creatorLine(text, 40);

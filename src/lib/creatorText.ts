import { visibleText } from '@/lib/visibleText';

const LONGEST_NAME = 120;
export const MAX_PARAGRAPH_LENGTH = 2000;

/** What the creator of an NFT or a token wrote, fit to be shown: it has no limit of its own. */
export function creatorText(text: string | undefined, longest = LONGEST_NAME): string {
  if (!text) return '';
  const cut = text.length > longest ? `${text.slice(0, longest)}…` : text;
  return visibleText(cut.replace(/\r\n?/g, '\n').replaceAll('\t', ' '));
}

/** The same for a row or a heading, from which line breaks would push away what follows. */
export const creatorLine = (text: string, longest?: number): string =>
  creatorText(text.trim().replace(/\s+/g, ' '), longest);

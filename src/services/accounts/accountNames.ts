import { stripEmojis } from '@libs/chain-api/stripEmojis';
import { ETavroChains } from '@/types/chains';
import { nvxActorRegex } from '@/types/patterns';

/** Keeps the first five and the last three characters: 0x12f...9ab. */
export const shortenAddress = (address: string): string =>
  `${address.slice(0, 5)}...${address.slice(-3)}`;

export const formatNVXAccount = (name?: string | null): string => (name ? `@${name.trim()}` : '');

export const isValidNVXAccount = (name: string): boolean => nvxActorRegex.test(name);

/** Tells whether the chain decodes the text to the same name. It would read "alIce" as "al.ce". */
export const isChainName = (text: string): boolean => /^[a-z1-5.]{0,11}[a-z1-5]$/.test(text);

/** Removes what must not be stored in a public name, which is shown to other users. */
export const sanitizeName = (name: string): string => stripEmojis(name.trim());

/** Also removes the blanks beside emoji, so that a name of nothing but emoji is empty. */
export const cleanName = (name: string): string => sanitizeName(name).trim();

/** Tells whether a recipient is the letter of a chain: then the user moves coins to that chain. */
export const isTavroCrossChainTX = (recipient: string): recipient is ETavroChains =>
  Object.hasOwn(ETavroChains, recipient);

export const getTavroChainName = (letter: string): string => `${letter}-Chain`;

export const formatTavroAccount = (account: string): string =>
  isTavroCrossChainTX(account) ? getTavroChainName(account) : account;

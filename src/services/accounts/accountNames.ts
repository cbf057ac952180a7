import { stripEmojis } from '@libs/chain-api/stripEmojis';
import { ETavroChains } from '@/types/chains';
import { nvxActorRegex } from '@/types/patterns';

/** The first five and the last three characters: 0x12f...9ab. */
export const shortenAddress = (address: string): string =>
  `${address.slice(0, 5)}...${address.slice(-3)}`;

export const formatNVXAccount = (name?: string | null): string => (name ? `@${name.trim()}` : '');

export const isValidNVXAccount = (name: string): boolean => nvxActorRegex.test(name);

/** Whether the chain reads the text as this very name. It would take "al.ce" for "alIce". */
export const isChainName = (text: string): boolean => /^[a-z1-5.]{0,11}[a-z1-5]$/.test(text);

/** A public name as it may be stored. */
export const sanitizeName = (name: string): string => stripEmojis(name.trim());

/** The same without the blanks that stood beside emoji: a name of those alone is empty. */
export const cleanName = (name: string): string => sanitizeName(name).trim();

/** Whether a recipient is one of the user's own chains, named by its letter. */
export const isTavroCrossChainTX = (recipient: string): recipient is ETavroChains =>
  Object.hasOwn(ETavroChains, recipient);

export const getTavroChainName = (letter: string): string => `${letter}-Chain`;

export const formatTavroAccount = (account: string): string =>
  isTavroCrossChainTX(account) ? getTavroChainName(account) : account;

import { stripEmojis } from '@libs/chain-api/stripEmojis';
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import { ETavroChains } from '@/types/chains';
import { nvxActorRegex } from '@/types/patterns';

/** Keeps the first five and the last three characters: 0x12f...9ab. */
export const shortenAddress = (address: string): string =>
  `${address.slice(0, 5)}...${address.slice(-3)}`;

export const formatNVXAccount = (name?: string | null): string => (name ? `@${name.trim()}` : '');

/** Accepts a name as people type it, even with capitals. */
export const isValidNVXAccount = (name: string): boolean => nvxActorRegex.test(name);

/** Accepts only a name that the chain reads as it is written: it would read "alIce" as "al.ce". */
export const isExactAccountName = (text: string): boolean => /^[a-z1-5.]{0,11}[a-z1-5]$/.test(text);

/**
 * Tells whether an account belongs to the bridge or to the chain's own system. The history names them beside deposits and
 * stakes, but they cannot assign a payment to anybody.
 */
export const isSystemAccount = (name: string): boolean =>
  name === WRAP_CONTRACT || /^eosio(\.|$)/.test(name);

/** Removes emoji, and the blanks at both ends of the original name. */
export const sanitizeName = (name: string): string => stripEmojis(name.trim());

/** Also removes blanks that the emoji leave at the ends, so that a name of only emoji becomes empty. */
export const cleanName = (name: string): string => sanitizeName(name).trim();

/** The most characters that the chain accepts in the name that others see beside an account. */
export const MAX_PUBLIC_NAME_LENGTH = 60;

/** Tells whether a recipient is the letter of a Tavro chain. Then the coins stay in the user's wallet. */
export const isTavroCrossChainTX = (recipient: string): recipient is ETavroChains =>
  Object.hasOwn(ETavroChains, recipient);

export const getTavroChainName = (letter: string): string => `${letter}-Chain`;

export const formatTavroAccount = (account: string): string =>
  isTavroCrossChainTX(account) ? getTavroChainName(account) : account;

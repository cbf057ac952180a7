import { onlyDigitsRegex } from '@/types/patterns';
import { cleanInput } from './visibleText';

// These are the parts of an e-mail address as RFC 5322 defines them.
const atom = "[a-z0-9!#$%&'*+/=?^_`{|}~-]+";
const control = String.raw`\x01-\x08\x0b\x0c\x0e-\x1f`;
const escaped = String.raw`\\[\x01-\x09\x0b\x0c\x0e-\x7f]`;
const quoted = String.raw`"(?:[${control}\x21\x23-\x5b\x5d-\x7f]|${escaped})*"`;
const label = '[a-z0-9](?:[a-z0-9-]*[a-z0-9])?';
const byte = '(?:25[0-5]|2[0-4][0-9]|1[0-9][0-9]|[1-9]?[0-9])';
// The range up to \x7f contains the backslash, so only an escaped tab or space needs its own alternative.
const tagged = String.raw`[a-z0-9-]*[a-z0-9]:(?:[${control}\x21-\x7f]|\\[\t ])+`;
const localPart = String.raw`${atom}(?:\.${atom})*|${quoted}`;
const domain = String.raw`(?:${label}\.)+${label}|\[(?:${byte}\.){3}(?:${byte}|${tagged})\]`;
const address = new RegExp(`^(?:${localPart})@(?:${domain})$`);

export const isEmailValid = (text: string): boolean => address.test(text.toLowerCase());

/** The length of the codes that the identity service mails. */
export const VERIFICATION_CODE_LENGTH = 6;

/** Reads a code as people type and paste it, such as "837 512" or "٨٣٧٥١٢". */
export const readVerificationCode = (text: string): string => cleanInput(text).replace(/\s/g, '');

export const isVerificationCodeValid = (code: string): boolean =>
  code.length === VERIFICATION_CODE_LENGTH && onlyDigitsRegex.test(code);

import { isEvmAddress } from '@libs/evm/address';
import { bintools } from '@libs/tavro-client/binTools';
import { isValidCAddress } from '@/services/keys/keyFormats';
import { ETavroChains, ETavroChainsNames } from '@/types/chains';

// `hrp` is the prefix of a network's addresses ("tavro", "pelko"). Without it the addresses of all
// networks are valid.

/**
 * Checks the recipient of a payment on the chain `chainName`. There are payments only within the
 * X-Chain and within the C-Chain.
 *
 * @throws with the reason if money cannot be sent to the address
 */
export function validateTavroAddress(address: string, chainName: string, hrp?: string): void {
  if (chainName === ETavroChainsNames.C) validateCAddress(address);
  else if (chainName === ETavroChainsNames.X) validateXAddress(address, hrp);
  else throw new Error('Invalid address. You can only send to X or C addresses');
}

function validateCAddress(address: string): void {
  if (!isValidCAddress(address)) {
    throw new Error('Invalid C Chain address. Make sure your address begins with "0x" or "C-0x"');
  }
  if (!isEvmAddress(address.replace(/^C-/, ''))) throw new Error('Not a valid C chain address.');
}

function validateXAddress(address: string, hrp?: string): void {
  if (address.split('-')[0] !== ETavroChains.X) {
    throw new Error('Invalid address. You can only send to other X addresses.');
  }
  if (!isDecodable(address, hrp)) throw new Error('Invalid address.');
}

export const isValidPAddress = (address: string, hrp?: string): boolean =>
  address.startsWith(`${ETavroChains.P}-`) && isDecodable(address, hrp);

function isDecodable(address: string, hrp?: string): boolean {
  try {
    bintools.stringToAddress(address, hrp);
    return true;
  } catch {
    return false;
  }
}

/** Makes addresses comparable: removes the prefix of the chain, and converts to lower case. */
export const normalizeTavroAddress = (address: string): string =>
  address.replace(/^[CXP]-/, '').toLowerCase();

import { ripemd160 } from '@noble/hashes/legacy.js';
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, hexToBytes } from '@noble/hashes/utils.js';
import { bech32 } from '@scure/base';
import { bintools } from '../binTools';
import { NodeIDPrefix } from '../networks';

// Inside the kit an address or an id is the hex string of its bytes. These functions convert to the
// external formats.

export type Chain = 'X' | 'P' | 'C';

/** Returns the address of a compressed public key. */
export const addressOfPublicKey = (publicKey: Uint8Array): string =>
  bytesToHex(ripemd160(sha256(publicKey)));

/** Returns the address without the letter of a chain, as the indexer writes it. */
export const toBech32 = (hrp: string, address: string): string =>
  bech32.encodeFromBytes(hrp, hexToBytes(address));

export const formatAddress = (chain: Chain, hrp: string, address: string): string =>
  `${chain}-${toBech32(hrp, address)}`;

/** @throws if the address belongs to another chain or network, or its checksum is wrong */
export function parseAddress(chain: Chain, hrp: string, formatted: string): string {
  if (!formatted.startsWith(`${chain}-`)) throw new Error(`Not an address of the ${chain}-Chain`);
  return bytesToHex(bintools.stringToAddress(formatted, hrp));
}

export const formatID = (id: string): string => bintools.cb58Encode(hexToBytes(id));
export const parseID = (string: string): string => bytesToHex(bintools.cb58Decode(string));

export const formatNodeID = (id: string): string => NodeIDPrefix + formatID(id);

export function parseNodeID(string: string): string {
  if (!string.startsWith(NodeIDPrefix)) throw new Error('Invalid node id');
  return parseID(string.slice(NodeIDPrefix.length));
}

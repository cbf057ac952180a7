import { evmAddressOfPrivateKey, toChecksumAddress } from '@libs/evm/address';
import { PrivateKey } from '@wharfkit/antelope';
import { type Seed, seeds } from '../seeds';

/** Returns the address that belongs to a seed. It is the same on every EVM network. */
export const evmAddressOf = ({ privateKey }: Seed): string =>
  evmAddressOfPrivateKey(PrivateKey.from(privateKey).data.array);

export const evmAddresses = {
  alice: evmAddressOf(seeds.alice),
  bruno: evmAddressOf(seeds.bruno),
  carol: evmAddressOf(seeds.carol),
  /** An address without coins or tokens. */
  nora: evmAddressOf(seeds.nora),
  exchange: toChecksumAddress('0x28c7a3f05be914d6e2a0c1b7743f9d85e60b21fa'),
  shop: toChecksumAddress('0x9b41d07ec2a85f3366e1b0d94a7c52f8130de6c4'),
  /** A contract that accepts coins, but needs more gas than a plain transfer. */
  vault: toChecksumAddress('0x5afe17c94e0b62d8a3f1507bc9e4d2a6688f03b1'),
};

/*
 * Builds a packed, signed transaction from plain actions. Each action's data is encoded with the
 * ABI of its contract on the chain, so the contract must exist there and know the action; then the
 * digest is signed once per private key.
 */
import { type ABI, PrivateKey, Serializer, Transaction } from '@wharfkit/antelope';
import type { Chain } from './chain';
import type { PermissionLevel } from './journal';
import type { PackedTransaction } from './transactions';

export interface PlainAction {
  contract: string;
  name: string;
  data: Record<string, unknown>;
  authorization: PermissionLevel[];
}

interface Options {
  /** The lifetime in seconds, from the time of the head block. */
  expiresIn?: number;
  /** How many blocks the reference block is behind the head. */
  blocksBehind?: number;
  /**
   * Part of the signed digest: with another chain's id the signatures do not fit this chain.
   */
  chainId?: string;
}

/** Signs actions as a wallet does, for tests. */
export function signActions(
  chain: Chain,
  actions: PlainAction[],
  privateKeys: string[],
  { expiresIn = 300, blocksBehind = 10, chainId = chain.chainId }: Options = {},
): PackedTransaction {
  const reference = chain.head - blocksBehind;
  const expiration = chain.blockTime(chain.head) + expiresIn * 1000;
  // The transaction holds the low 16 bits of the reference block's number, so block 70,000 becomes
  // 4,464, and a prefix taken from the same block. The expiration loses its milliseconds and the
  // "Z".
  const transaction = Transaction.from({
    expiration: new Date(expiration).toISOString().slice(0, 19),
    ref_block_num: reference & 0xffff,
    ref_block_prefix: chain.blockPrefix(reference),
    actions: actions.map(({ contract, name, data, authorization }) => {
      const abi = chain.contract(contract)?.abi as ABI;
      const type = abi.getActionType(name) as string;
      return {
        account: contract,
        name,
        authorization,
        data: Serializer.encode({ object: data, type, abi }),
      };
    }),
  });
  const digest = transaction.signingDigest(chainId);
  const signatures = privateKeys.map((key) => String(PrivateKey.from(key).signDigest(digest)));
  return { signatures, packed_trx: String(Serializer.encode({ object: transaction })) };
}

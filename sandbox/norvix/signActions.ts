import { type ABI, PrivateKey, Serializer, Transaction } from '@wharfkit/antelope';
import type { ActionCall } from './actions';
import type { Chain } from './chain';
import type { PackedTransaction } from './transactions';

interface Options {
  /** The time until the expiration in seconds, counted from the head block. */
  expiresIn?: number;
  /** The number of blocks between the reference block and the head. */
  blocksBehind?: number;
  chainId?: string;
}

/** Signs actions as a wallet does, for tests. */
export function signActions(
  chain: Chain,
  actions: ActionCall[],
  privateKeys: string[],
  { expiresIn = 300, blocksBehind = 10, chainId = chain.chainId }: Options = {},
): PackedTransaction {
  const reference = chain.head - blocksBehind;
  const expiration = chain.blockTime(chain.head) + expiresIn * 1000;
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
        authorization: [...authorization],
        data: Serializer.encode({ object: data, type, abi }),
      };
    }),
  });
  const digest = transaction.signingDigest(chainId);
  const signatures = privateKeys.map((key) => String(PrivateKey.from(key).signDigest(digest)));
  return { signatures, packed_trx: String(Serializer.encode({ object: transaction })) };
}

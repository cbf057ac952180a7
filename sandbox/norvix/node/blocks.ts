import { Serializer } from '@wharfkit/antelope';
import { chainTime } from '../../clock';
import type { Chain } from '../chain';
import { ChainError } from '../errors';
import type { NodeRequest } from './nodeRequest';

/** A block is final when this many blocks have followed it. */
const BLOCKS_UNTIL_FINAL = 330;

/** All blocks have this value, because the sandbox does not sign them. */
const NO_SIGNATURE = `SIG_K1_${'1'.repeat(64)}6uk5ne`;

export function getInfo(chain: Chain) {
  const { head } = chain;
  const final = head - BLOCKS_UNTIL_FINAL;
  return {
    server_version: '00000000',
    chain_id: chain.chainId,
    head_block_num: head,
    last_irreversible_block_num: final,
    last_irreversible_block_id: chain.blockId(final),
    head_block_id: chain.blockId(head),
    head_block_time: chainTime(chain.blockTime(head)),
    head_block_producer: 'eosio',
    virtual_block_cpu_limit: 200_000_000,
    virtual_block_net_limit: 1_048_576_000,
    block_cpu_limit: 200_000,
    block_net_limit: 1_048_576,
    server_version_string: 'v5.0.0',
    fork_db_head_block_num: head,
    fork_db_head_block_id: chain.blockId(head),
  };
}

export function getBlock(chain: Chain, request: NodeRequest) {
  const wanted = request.string('block_num_or_id');
  const isId = /^[0-9a-f]{64}$/.test(wanted);
  const block = isId ? Number.parseInt(wanted.slice(0, 8), 16) : Number(wanted);
  // The newest transactions belong to the block after the head, so clients can read that block too.
  if (!(block >= 1 && block <= chain.head + 1) || (isId && chain.blockId(block) !== wanted)) {
    throw new ChainError('unknown_block_exception', `Could not find block: ${wanted}`);
  }
  return {
    timestamp: chainTime(chain.blockTime(block)),
    producer: 'eosio',
    confirmed: 0,
    previous: chain.blockId(block - 1),
    transaction_mroot: '0'.repeat(64),
    action_mroot: '0'.repeat(64),
    schedule_version: 1,
    new_producers: null,
    producer_signature: NO_SIGNATURE,
    transactions: transactionsOf(chain, block),
    id: chain.blockId(block),
    block_num: block,
    ref_block_prefix: chain.blockPrefix(block),
  };
}

/** Lists a block's transactions. If a transaction has no signatures, its `trx` is only the id. */
function transactionsOf(chain: Chain, block: number) {
  const ids = chain.executedActions
    .filter((action) => action.block === block)
    .map(({ transaction }) => transaction);
  return [...new Set(ids)].map((id) => {
    const signed = chain.signedTransaction(id);
    const packed = signed && Serializer.encode({ object: signed.transaction });
    const net_usage_words = Math.ceil((packed?.array.length ?? 0) / 8);
    return {
      status: 'executed',
      cpu_usage_us: 200,
      net_usage_words,
      trx: signed
        ? {
            id,
            signatures: signed.signatures,
            compression: 'none',
            packed_context_free_data: '',
            context_free_data: [],
            packed_trx: String(packed),
            transaction: signed.transaction,
          }
        : id,
    };
  });
}

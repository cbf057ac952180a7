/*
 * Decodes a packed transaction, checks it against the chain's state and has the chain execute it.
 * `readTransaction` derives the id, the calls and the signing keys from the same unpacked bytes,
 * and the later steps work on that result. The header is checked before the signatures, and a
 * failure is thrown, so `executeSigned` is reached only when both checks pass. `checkSignatures`
 * used alone tells nothing about expiry or duplicates.
 */
import { inflateSync } from 'node:zlib';
import { PublicKey, Serializer, Transaction } from '@wharfkit/antelope';
import { chainTime } from '../clock';
import type { SignedTransaction } from './actions';
import { checkAuthorization, keysFor } from './authority';
import type { Chain, Receipt } from './chain';
import { ChainError } from './errors';
import { recoverKey, sha256, signingDigest } from './signatures';

/** A signed transaction as wallets send it to a node. */
export interface PackedTransaction {
  signatures: string[];
  /** "none" or 0, or "zlib" or 1. */
  compression?: string | number;
  /** The transaction in hexadecimal digits. */
  packed_trx: string;
  /**
   * Hexadecimal too, and compressed in the same way as `packed_trx`. If absent, it counts as
   * empty.
   */
  packed_context_free_data?: string;
}

/**
 * In seconds, whereas the times it is compared with are in milliseconds.
 */
const MAX_LIFETIME_S = 3600;

/** Unpacks a transaction with its actions' data, and recovers the keys that have signed it. */
export function readTransaction(chain: Chain, packed: PackedTransaction): SignedTransaction {
  const { bytes, contextFreeData, transaction } = unpack(packed);
  // The digest and the id cover the unpacked bytes, so the same transaction has the same id
  // whether it arrives compressed or not.
  const digest = signingDigest(chain.chainId, bytes, contextFreeData);
  const signatures = packed.signatures.map(String);
  return {
    id: Buffer.from(sha256(bytes)).toString('hex'),
    transaction,
    calls: transaction.actions.map((action) => {
      const contract = String(action.account);
      const name = String(action.name);
      return {
        contract,
        name,
        data: chain.decodeData(contract, name, action.data.array),
        authorization: action.authorization.map(({ actor, permission }) => ({
          actor: String(actor),
          permission: String(permission),
        })),
      };
    }),
    signatures,
    keys: signatures.map((signature) => recoverKey(signature, digest)),
  };
}

/**
 * Hexadecimal, zlib and decoding errors all end in the same `ChainError`, so callers needn't tell
 * them apart.
 */
function unpack({ compression = 0, packed_trx, packed_context_free_data = '' }: PackedTransaction) {
  try {
    const readBytes = (hex: string) => {
      const bytes = new Uint8Array(Buffer.from(hex, 'hex'));
      // `Buffer.from` doesn't throw on bad digits but stops there, and it drops an odd last digit.
      // The lengths reveal both: "abc" gives one byte, and 2 is not 3.
      if (bytes.length * 2 !== hex.length) throw new Error('not hexadecimal');
      const isCompressed = compression === 'zlib' || compression === 1;
      // `inflateSync` throws on empty input, which would reject compressed transactions that have
      // no context-free data.
      return isCompressed && bytes.length > 0 ? new Uint8Array(inflateSync(bytes)) : bytes;
    };
    const bytes = readBytes(packed_trx);
    const transaction = Serializer.decode({ data: bytes, type: Transaction });
    return { bytes, contextFreeData: readBytes(packed_context_free_data), transaction };
  } catch {
    throw new ChainError('packed_transaction_type_exception', 'Invalid packed transaction');
  }
}

/** Throws unless the transaction is new, unexpired and for this chain. */
function checkHeader(chain: Chain, { id, transaction }: SignedTransaction): void {
  const { head } = chain;
  const headTime = chain.blockTime(head);
  const expiration = transaction.expiration.toMilliseconds();
  // An expiration equal to the head block's time still passes.
  if (expiration < headTime) {
    throw new ChainError(
      'expired_tx_exception',
      `expired transaction ${id}, expiration ${chainTime(expiration)}, block time ${chainTime(headTime)}`,
    );
  }
  if (chain.signedTransaction(id)) {
    throw new ChainError('tx_duplicate', `duplicate transaction ${id}`);
  }
  if (expiration > headTime + MAX_LIFETIME_S * 1000) {
    throw new ChainError(
      'tx_exp_too_far_exception',
      `Transaction expiration is too far in the future relative to the reference time of ${chainTime(headTime)}, expiration is ${chainTime(expiration)} and the maximum transaction lifetime is ${MAX_LIFETIME_S} seconds`,
    );
  }
  // The header contains the last 16 bits of the reference block's number.
  const reference = head - ((head - Number(transaction.ref_block_num)) & 0xffff);
  // `reference` is the latest block up to the head whose number ends with those 16 bits. With head
  // 70000 and `ref_block_num` 4000, the difference 66000 is masked to 464, which gives block
  // 69536.
  if (chain.blockPrefix(reference) !== Number(transaction.ref_block_prefix)) {
    throw new ChainError(
      'invalid_ref_block_exception',
      "Transaction's reference block did not match. Is this transaction from a different fork?",
    );
  }
  if (transaction.actions.length === 0) {
    const message = 'There must be at least one normal action in the transaction';
    throw new ChainError('tx_no_action', message);
  }
  if (Number(transaction.delay_sec) > 0) {
    throw new ChainError('transaction_exception', 'transaction cannot be delayed');
  }
}

/** Throws unless the signatures are exactly those that the actions' authorisations require. */
export function checkSignatures(chain: Chain, { calls, keys }: SignedTransaction): void {
  // Compares recovered keys and not signatures, so two different signatures by one key are refused
  // as well.
  const given = new Set<string>();
  for (const key of keys) {
    if (given.has(key)) {
      throw new ChainError(
        'tx_duplicate_sig',
        `transaction includes more than one signature signed using the same key associated with public key: ${legacyKey(key)}`,
      );
    }
    given.add(key);
  }
  // A copy, because `given` must stay whole: one key may serve several authorisations.
  const unused = new Set(given);
  for (const call of calls) {
    for (const level of call.authorization) {
      checkAuthorization(chain.storage, call, level);
      const used = keysFor(chain.storage, level, given);
      if (!used) {
        const provided = JSON.stringify([...given].map(legacyKey));
        throw new ChainError(
          'unsatisfied_authorization',
          `transaction declares authority '${JSON.stringify(level)}', but does not have signatures for it under a provided delay of 0 ms, provided permissions [], provided keys ${provided}, and a delay max limit of 3888000000 ms`,
        );
      }
      for (const key of used) unused.delete(key);
    }
  }
  // Single actions may lack an authorisation as long as another has one. Because this precedes the
  // check for unused keys, a signed transaction without authorisations fails with `tx_no_auths`.
  if (!calls.some(({ authorization }) => authorization.length > 0)) {
    throw new ChainError('tx_no_auths', 'transaction must have at least one authorization');
  }
  // If A and B have signed but the authorisations used only A, B is left here and the transaction
  // is refused.
  if (unused.size > 0) {
    const keys = JSON.stringify([...unused].map(legacyKey));
    const message = `transaction bears irrelevant signatures from these keys: ${keys}`;
    throw new ChainError('tx_irrelevant_sig', message);
  }
}

/** Converts a public key to the format of the nodes: "EOS…" for the usual kind. */
export function legacyKey(key: string): string {
  // The legacy format exists only for K1 keys, so others, such as "PUB_R1_…", stay as they are.
  return key.startsWith('PUB_K1_') ? PublicKey.from(key).toLegacyString() : key;
}

/** Checks a signed transaction and executes it. */
export function pushTransaction(chain: Chain, packed: PackedTransaction): Receipt {
  const signed = readTransaction(chain, packed);
  checkHeader(chain, signed);
  checkSignatures(chain, signed);
  return chain.executeSigned(signed);
}

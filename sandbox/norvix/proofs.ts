import { Serializer, Transaction } from '@wharfkit/antelope';
import type { PermissionLevel, SignedTransaction } from './actions';
import type { Chain } from './chain';
import { ChainError } from './errors';
import { checkSignatures, type PackedTransaction, readTransaction } from './transactions';

/** A signed transaction that proves to a service who the user is. It has not been broadcast. */
export interface Proof {
  signatures: string[];
  transaction: {
    expiration: string;
    ref_block_num: number;
    ref_block_prefix: number;
    actions: {
      account: string;
      name: string;
      authorization: PermissionLevel[];
      /** The fields, as the wallet sends them, or the packed data in hexadecimal digits. */
      data: Record<string, unknown> | string;
    }[];
  };
  signer: PermissionLevel;
}

/** Packs a proof's transaction, so that it can be broadcast. */
export function packProof(chain: Chain, { transaction, signatures }: Proof): PackedTransaction {
  try {
    const actions = transaction.actions.map((action) => {
      const abi = chain.contract(action.account)?.abi;
      const type = abi?.getActionType(action.name);
      const data =
        abi && type && typeof action.data !== 'string'
          ? Serializer.encode({ object: action.data, type, abi })
          : action.data;
      return { ...action, data };
    });
    const packed = Serializer.encode({ object: Transaction.from({ ...transaction, actions }) });
    return { signatures, packed_trx: String(packed) };
  } catch {
    throw new ChainError('packed_transaction_type_exception', 'Invalid packed transaction');
  }
}

/**
 * Returns the signed transaction of a proof. Throws unless its signer has signed it for this network. The
 * expiration is not checked, because wallets store a proof and use it again.
 */
export function checkProof(chain: Chain, proof: Proof): SignedTransaction {
  const signed = readTransaction(chain, packProof(chain, proof));
  checkSignatures(chain, signed);
  const { actor, permission } = proof.signer;
  const isAuthorizedBySigner = signed.calls.every(({ authorization }) =>
    authorization.some((level) => level.actor === actor && level.permission === permission),
  );
  if (isAuthorizedBySigner) return signed;
  throw new ChainError('missing_auth_exception', `missing authority of ${actor}`);
}

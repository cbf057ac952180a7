import type { PushResult, SignedTransaction } from '@libs/chain-api/nodeClient';
import { signingDigest } from '@libs/chain-api/signingDigest';
import type { TransactOptions } from '@libs/chain-api/transactionApi';
import type {
  PackedTransaction,
  PlainTransaction,
  TaposHeader,
} from '@libs/chain-api/transactions';
import { sha256 } from '@noble/hashes/sha2.js';
import { concatBytes } from '@noble/hashes/utils.js';
import { isEnteredKey } from '@/services/web/enteredKey';
import { translate } from '@/translations/translate';
import type { AuthRecord, WaKeyRecord } from '@/types/accounts';
import type { TransactResult } from '@/types/repositories';
import { signerOf } from './ownAction';
import { signDigest } from './storedKeys';

/** A transaction in the formats for signing and broadcasting. */
export interface TxSettings {
  chainId: string;
  transactionHeader: TaposHeader;
  transactionBase: PackedTransaction;
  transactionToSign: PackedTransaction;
  /** The arguments for the broadcast, still without signatures. */
  pushTransactionArgs: SignedTransaction;
  /** The content of the transaction as plain data. */
  plainTransaction: Record<string, unknown>;
}

interface ChainAccess {
  genTxSettings(transaction: PlainTransaction): Promise<TxSettings>;
  pushSignedTransaction(signed: SignedTransaction): Promise<PushResult>;
}

interface Prepared extends TxSettings {
  key: WaKeyRecord;
  /** The 32 bytes that the key signs. */
  digest: Uint8Array;
}

/** Prepares a transaction for the selected key of the account. Only the browser build uses this. */
export class SignerBase {
  protected tx?: PlainTransaction;
  protected txConfig: TransactOptions = {};
  protected prepared?: Prepared;

  constructor(
    protected readonly auth: AuthRecord,
    protected readonly chain: ChainAccess,
  ) {}

  setTx({
    transaction,
    params,
  }: {
    transaction: PlainTransaction;
    params?: TransactOptions;
  }): void {
    this.tx = transaction;
    this.txConfig = { ...params };
  }

  async processTx(): Promise<void> {
    const { tx, auth } = this;
    const key = auth.selectedWaKey;
    if (!key || !tx) {
      debug.error('Can not find selectedWaKey or tx');
      return;
    }
    const settings = await this.chain.genTxSettings(tx);
    const digest = digestFor(key, settings);
    this.prepared = { ...settings, key, digest };
  }
}

function digestFor(key: WaKeyRecord, { chainId, pushTransactionArgs }: TxSettings): Uint8Array {
  if (key.isEcc) return signingDigest({ chainId, ...pushTransactionArgs });
  if (!key.isRsa && !key.isEth) throw new Error('Unsupported signature type');
  // The credentials contract counts the signatures of each key, so that nothing is executed twice.
  const nonce = new Uint8Array(8);
  new DataView(nonce.buffer).setBigUint64(0, BigInt(key.nonce ?? 0), true);
  return sha256(concatBytes(pushTransactionArgs.serializedTransaction, nonce));
}

/** Signs with a key in the page's memory or with a passkey. */
export class Signer extends SignerBase {
  async signTx(broadcast = true): Promise<TransactResult> {
    const { prepared, txConfig, auth } = this;
    if (!prepared) throw missingKeyError();
    const { pushTransactionArgs, plainTransaction } = prepared;
    const signatures = [await sign(prepared)];
    if (broadcast && txConfig.broadcast !== false) {
      return this.chain.pushSignedTransaction({ ...pushTransactionArgs, signatures });
    }
    return {
      ...pushTransactionArgs,
      signatures,
      // Despite its name, this field contains the whole transaction.
      transactionHeader: plainTransaction,
      signer: signerOf(auth),
      resolvedTransaction: plainTransaction,
    };
  }
}

async function sign({ key, digest }: Prepared): Promise<string> {
  if (isEnteredKey(key)) return signDigest(key.fullKey, digest);
  if (key.fullKey.startsWith('PUB_WA_')) {
    // This is loaded on demand, because phones never need it.
    const { signDigestWithPasskey } = await import('./passkeySignature');
    return signDigestWithPasskey(key, digest);
  }
  // The browser build does not have the service that submits transactions with RSA and Ethereum signatures.
  throw missingKeyError();
}

const missingKeyError = () => new Error(translate('errors.noAnyWAKeysSelected'));

import type { ApiClass } from '@libs/chain-api/apiClass';
import type { ChainInfo, PushResult, SignedTransaction } from '@libs/chain-api/nodeClient';
import type { TransactOptions } from '@libs/chain-api/transactionApi';
import type { PlainTransaction } from '@libs/chain-api/transactions';
import type { Constants } from '@libs/chain-constants/constants';
import { target } from '@/platform/target';
import { currentAuthSelector } from '@/services/accounts/accountSelectors';
import type { AuthRecord } from '@/types/accounts';
import type { TransactResult } from '@/types/repositories';
import { TRANSACT_BLOCKS_BEHIND } from '../constants';
import { RepositoryBase } from '../repositoryBase';
import { Signer, type TxSettings } from './signer';
import { handleTransactError } from './transactError';

/**
 * Creates the store's action that reads an account again from the chain. With `selectKey` it also selects one
 * of the account's keys.
 */
type UpdateAccount = (auth: AuthRecord, selectKey: boolean) => unknown;

let updateAccount: UpdateAccount | undefined;

/**
 * Sets the store's action, because this layer cannot import the store. Only the browser build needs it.
 */
export function setAccountUpdate(action: UpdateAccount): void {
  updateAccount = action;
}

/** The base of all Norvix repositories, with the client of their network and the method that signs. */
export class RepositoryNorvix extends RepositoryBase {
  private provider?: unknown;

  constructor(
    protected readonly chainClient: ApiClass,
    protected readonly constants: Constants,
  ) {
    super();
  }

  /** Keeps the provider of another wallet in the browser. No build connects to one, so it is undefined. */
  setProvider(provider: unknown): void {
    this.provider = provider;
  }

  getProvider(): unknown {
    return this.provider;
  }

  /** Returns the state of the chain. Throws if no node of this network responds. */
  getTXInfo(): Promise<ChainInfo> {
    return this.chainClient.rpc.get_info();
  }

  pushSignedTransaction(signed: SignedTransaction): Promise<PushResult> {
    return this.chainClient.api.pushSignedTransaction(signed);
  }

  /**
   * Signs a transaction and broadcasts it. With `broadcast: false` in `params` it is only signed.
   *
   * @param broadcast false also prevents the broadcast, but only in the browser build
   *
   * @param keepSelectedKey true makes the browser build use the RSA or Ethereum key in `auth`, even if the
   * account now has another selected key
   *
   * @throws an error with a message for the user
   */
  async transact(
    transaction: PlainTransaction,
    auth: AuthRecord,
    params: TransactOptions = {},
    broadcast = true,
    keepSelectedKey = false,
  ): Promise<TransactResult> {
    try {
      if (target === 'web') {
        const current = await this.withCurrentKey(auth, keepSelectedKey);
        const signer = new Signer(current, this);
        signer.setTx({ transaction, params });
        await signer.processTx();
        params.beforeSigning?.();
        return await signer.signTx(broadcast);
      }
      return await this.chainClient.api.transact(transaction, {
        blocksBehind: TRANSACT_BLOCKS_BEHIND,
        ...params,
      });
    } catch (error) {
      handleTransactError(error);
    }
  }

  /** Returns a transaction in the formats for signing and broadcasting. */
  async genTxSettings(transaction: PlainTransaction): Promise<TxSettings> {
    const { api } = this.chainClient;
    const { actions, context_free_actions = [], context_free_data } = transaction;
    const [transactionHeader, packed, packedFree, serializedContextFreeData] = await Promise.all([
      api.takeHeader(transaction),
      api.serializeActions(actions),
      api.serializeActions(context_free_actions),
      api.serializeContextFreeData(context_free_data),
    ]);
    const transactionBase = {
      ...transactionHeader,
      max_net_usage_words: 0,
      max_cpu_usage_ms: 0,
      delay_sec: 0,
      context_free_actions: packedFree,
      actions: packed,
      transaction_extensions: api.serializeTransactionExtensions(transaction),
    };
    const transactionToSign = api.deleteTransactionExtensionObjects(transactionBase);
    return {
      chainId: this.constants.CHAIN_ID,
      transactionHeader,
      transactionBase,
      transactionToSign,
      pushTransactionArgs: {
        signatures: [],
        serializedTransaction: await api.serializeTransaction(transactionToSign),
        serializedContextFreeData,
      },
      plainTransaction: {
        ...transactionBase,
        actions: await api.deserializeActions(packed),
        context_free_actions: await api.deserializeActions(packedFree),
      },
    };
  }

  /**
   * Reads the account again if its selected key is an RSA or Ethereum key. Each signature of such a key
   * contains the number of its earlier signatures, which the chain counts.
   */
  private async withCurrentKey(auth: AuthRecord, keepSelectedKey: boolean): Promise<AuthRecord> {
    const { actor, name, walletType, permission, selectedWaKey } = auth;
    if (!updateAccount || !this.store || !(selectedWaKey?.isRsa || selectedWaKey?.isEth)) {
      return auth;
    }
    const selected = currentAuthSelector(this.store.getState())?.selectedWaKey;
    const account = { actor, name, walletType, permission, selectedWaKey: selected };
    await this.store.dispatch(updateAccount(account, Boolean(selected)));
    const updated = currentAuthSelector(this.store.getState());
    return { ...updated, ...(keepSelectedKey && { selectedWaKey }) };
  }
}

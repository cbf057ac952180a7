import { withdrawalFields } from '@libs/bridge/withdrawalFields';
import type { Abi } from '@libs/chain-api/abi';
import { readAccount } from '@libs/chain-api/accounts';
import type { ChainInfo, SignedTransaction } from '@libs/chain-api/nodeClient';
import type {
  SignArguments,
  SignatureProvider,
  TransactOptions,
} from '@libs/chain-api/transactionApi';
import type { PlainAction, TaposHeader } from '@libs/chain-api/transactions';
import { WRAP_CONTRACT } from '@libs/chain-constants/contracts';
import Big from 'big.js';
import { toAssetString } from '@/lib/numbers/assetString';
import { target } from '@/platform/target';
import { isExactAccountName, isSystemAccount } from '@/services/accounts/accountNames';
import { AMOUNT_PRECISION } from '@/services/networks/constants/amounts';
import { translate } from '@/translations/translate';
import type { AuthRecord, DecodedKey } from '@/types/accounts';
import type { WithdrawalFee } from '@/types/assets';
import { ATOMIC_ASSETS, EOSIO, NORVIX_CHAIN_NAME, NVX_SYMBOL } from '@/types/chains';
import { EPermissions } from '@/types/contractNames';
import type { PinCodeNavigation } from '@/types/pinCode';
import type {
  NorvixTransactionRepository,
  SuccessTransactData,
  TransactResult,
} from '@/types/repositories';
import type { StoreHandle } from '@/types/state';
import { ETransactionActionTypes, TRANSACT_BLOCKS_BEHIND } from '../constants';
import { type LastPayment, lastPayments, PaymentRestoredError } from '../payments/lastPayments';
import { expirationOf, type NorvixReceipt, norvixPayment, timeOf } from '../payments/norvixPayment';
import {
  EarlierUnconfirmedError,
  noteThatUserHasLeft,
  type PaymentIdentity,
  payOnce,
  receiptIfPaidEarlier,
  type Sign,
} from '../payments/payOnce';
import { deepCopy } from './deepCopy';
import { generateActionsToAddAccountKey, requireOnlyOwnKeys } from './keyActions';
import { ownAction, signerOf } from './ownAction';
import { RepositoryNorvix } from './repositoryNorvix';
import { NorvixSignatureProvider } from './signatureProvider';
import { handleTransactError } from './transactError';

const { Claim, RefundNVX, SelectValidators, Stake, Transfer, Unstake } = ETransactionActionTypes;

type WithdrawArgs = Parameters<NorvixTransactionRepository['sendWithdrawal']>[0];

/**
 * Creates all transactions that move value on a Norvix network. Amounts are decimal strings in whole
 * tokens.
 */
export class TransactionRepository extends RepositoryNorvix implements NorvixTransactionRepository {
  /**
   * Makes a payment that consists of these actions (see `payOnce`). `check` runs before the signature, and
   * can prevent it by throwing.
   */
  private send(
    auth: AuthRecord,
    actions: PlainAction[],
    purpose: PaymentIdentity = actions,
    check?: () => Promise<void>,
  ): Promise<TransactResult> {
    const sign: Sign<NorvixReceipt> = async (beforeSigning) => {
      await check?.();
      const signNew = () => this.signOnly(auth, actions, { beforeSigning });
      return this.signUnlessLost(purpose, signNew);
    };
    return this.pay(actions, sign, purpose);
  }

  /** Signs a payment, unless the network has lost the last one with the same purpose. */
  private async signUnlessLost(purpose: PaymentIdentity, sign: () => Promise<SignedTransaction>) {
    const key = JSON.stringify([this.constants.CHAIN_ID, ...purpose]);
    const earlier = lastPayments.get(key);
    if (earlier) await this.restoreIfLost(earlier);
    const signed = await sign();
    const onMade = () => lastPayments.set(key, { signed, madeAt: Date.now() });
    return norvixPayment(this.chainClient, signed, { onMade });
  }

  /**
   * Broadcasts an earlier payment again if the network has lost it, and throws then. A payee's contract can accept a
   * payment on the nodes, and refuse it in its block. The user would pay again, and the payee could then broadcast the
   * first payment, too.
   */
  private async restoreIfLost({ signed, madeAt }: LastPayment): Promise<void> {
    const { rpc } = this.chainClient;
    // Nobody can bring back an expired payment. A single node could deny that it has expired, and so block all later ones.
    if (timeOf(await rpc.get_info()) > expirationOf(signed.serializedTransaction)) return;
    const state = await rpc.findTransaction(signed).catch(() => undefined);
    if (state !== 'unknown') return;
    const receipt = await this.pushSignedTransaction(signed).catch(() => {
      throw new EarlierUnconfirmedError();
    });
    throw new PaymentRestoredError(madeAt, { ...signed, ...receipt });
  }

  /**
   * Claims the rewards or a refund. `since` is the time of the last claim, or of the request to unstake. It is
   * part of the payment's identity, because the actions of every later claim are the same.
   */
  private claimSince(auth: AuthRecord, kind: string, since: string, actions: PlainAction[]) {
    // The staking page can stay open for days, so each claim counts as a new visit. If the outcome of an
    // earlier claim was unknown and it has succeeded, the user must be told so, instead of getting its
    // receipt for this claim.
    noteThatUserHasLeft();
    const sign: Sign<NorvixReceipt> = async (beforeSigning) => {
      const signed = await this.signOnly(auth, actions, { beforeSigning });
      // The contract pays once, and refuses every later claim until the next one is due.
      return norvixPayment(this.chainClient, signed, { isExclusive: true });
    };
    return this.pay([since, ...actions], sign, [auth.actor, kind, since]);
  }

  private pay(identity: PaymentIdentity, sign: Sign<NorvixReceipt>, purpose = identity) {
    const { CHAIN_ID } = this.constants;
    return payOnce([CHAIN_ID, ...identity], sign, [CHAIN_ID, ...purpose]).catch(
      handleTransactError,
    );
  }

  private async signOnly(auth: AuthRecord, actions: PlainAction[], options: TransactOptions) {
    const signed = await this.transact({ actions }, auth, { ...options, broadcast: false });
    const { signatures, serializedTransaction, transactionHeader } = signed;
    if (!signatures || !serializedTransaction || !transactionHeader) {
      throw new Error(translate('errors.signatureFailed'));
    }
    return { signatures, serializedTransaction, transactionHeader };
  }

  async prefetchSigningData(): Promise<void> {
    try {
      const blocksBehind = target === 'web' ? undefined : TRANSACT_BLOCKS_BEHIND;
      this.chainClient.api.prefetchHeader({ blocksBehind });
      // This module serialises the actions.
      await import('@libs/chain-api/antelope');
    } catch (error) {
      debug.error('The data for the signature could not be prefetched', error);
    }
  }

  async sendToken({
    asset: { contract, quantity },
    from,
    to,
    memo,
    auth,
  }: Parameters<NorvixTransactionRepository['sendToken']>[0]): Promise<TransactResult> {
    checkRecipient(to);
    const transfer = ownAction(auth, contract, Transfer, { from, to, quantity, memo });
    // Who tries again from another account, or with another token, also wants to pay once.
    return this.send(auth, [transfer], [Transfer, to]);
  }

  async sendNFTs({
    assetIds: asset_ids,
    from,
    to,
    memo,
    auth,
  }: Parameters<NorvixTransactionRepository['sendNFTs']>[0]): Promise<TransactResult> {
    checkRecipient(to);
    const transfer = ownAction(auth, ATOMIC_ASSETS, Transfer, { from, to, asset_ids, memo });
    return this.send(auth, [transfer], [from, Transfer, ATOMIC_ASSETS, to]);
  }

  /** Stakes an amount. If producers are given, the transaction also votes for them. */
  async stake(
    auth: AuthRecord,
    amount: string,
    producers?: string[],
    check?: () => Promise<void>,
  ): Promise<TransactResult> {
    return this.changeStake(auth, stakeAction(auth, amount), producers, check);
  }

  async unstake(
    auth: AuthRecord,
    amount: string,
    producers?: string[],
    check?: () => Promise<void>,
  ): Promise<TransactResult> {
    const { actor } = auth;
    const unstake = ownAction(auth, EOSIO, Unstake, {
      from: actor,
      receiver: actor,
      unstake_nvx_quantity: nvxText(amount),
    });
    return this.changeStake(auth, unstake, producers, check);
  }

  /**
   * Stakes or unstakes. Both have the same purpose (see `payOnce`), because the amount is the difference to
   * the shown stake, and an unconfirmed change of either kind may still alter that stake.
   */
  private changeStake(
    auth: AuthRecord,
    change: PlainAction,
    producers: string[] = [],
    check?: () => Promise<void>,
  ) {
    const vote = producers.length > 0 ? [voteAction(auth, producers)] : [];
    return this.send(auth, [change, ...vote], [auth.actor, Stake], check);
  }

  async selectValidators(
    auth: AuthRecord,
    producers: string[],
    check?: () => Promise<void>,
  ): Promise<TransactResult> {
    return this.send(auth, [voteAction(auth, producers)], undefined, check);
  }

  async claim(auth: AuthRecord, since = ''): Promise<TransactResult> {
    return this.claimSince(auth, Claim, since, [claimAction(auth)]);
  }

  async claimAndRestake(auth: AuthRecord, amount: string, since = ''): Promise<TransactResult> {
    return this.claimSince(auth, Claim, since, [claimAction(auth), stakeAction(auth, amount)]);
  }

  async refundUnstaking(auth: AuthRecord, since = ''): Promise<TransactResult> {
    const refund = ownAction(auth, EOSIO, RefundNVX, { owner: auth.actor });
    return this.claimSince(auth, RefundNVX, since, [refund]);
  }

  /** Signs a payment to the bridge, which broadcasts it (see `withdrawTavro`). */
  async withdraw(
    { address, amount, fee, auth, coin, wallet }: WithdrawArgs,
    beforeSigning?: () => void,
  ) {
    const fields = withdrawalFields({ coin, wallet, address, fee: new Big(fee).toFixed() });
    // The bridge splits the memo at colons. An additional colon, from a scanned "bitcoin:bc1…" or from the
    // service that lists the coins, would change the recipient.
    const fieldWithColon = fields.find((field) => field.includes(':'));
    if (fieldWithColon) throw new Error(`The bridge does not accept a colon: "${fieldWithColon}"`);
    const total = new Big(amount).plus(fee);
    const transfer = ownAction(auth, coin.xtokenContract, Transfer, {
      from: auth.actor,
      to: WRAP_CONTRACT,
      quantity: toAssetString(total, coin.xtokenPrecision, coin.xtokenSymbol),
      memo: fields.join(':'),
    });
    return this.signOnly(auth, [transfer], { beforeSigning });
  }

  /** Gives a signed withdrawal, of any coin, to the bridge, which broadcasts it. */
  withdrawTavro(body: SuccessTransactData & { quoteId: string }) {
    return this.chainClient.withdrawTavro(body);
  }

  sendWithdrawal(withdrawal: WithdrawArgs, quoteId: string): Promise<TransactResult> {
    const { auth, coin, wallet, address, amount } = withdrawal;
    const sign: Sign<NorvixReceipt> = async (beforeSigning) => {
      const signed = await this.withdraw(withdrawal, beforeSigning);
      const data = TransactionRepository.buildSuccessTransactData(signed, auth);
      const broadcastByService = async () =>
        this.withdrawTavro({ ...data, quoteId: await this.renewQuote(withdrawal, quoteId) });
      return norvixPayment(this.chainClient, signed, { broadcastByService });
    };
    // The identity does not contain the fee and the quote, which change with every visit.
    const identity = [auth.actor, coin.coin, wallet.network, address, amount];
    // Who tries again without the memo, or over another network, also wants to pay once.
    const [recipient] = address.toLowerCase().split('?memo=');
    return this.pay(identity, sign, ['withdrawal', recipient]);
  }

  /**
   * Returns a new quote if it has the confirmed fee, because the old one may have expired while the user looked up a
   * memo, or waited before a retry.
   */
  private async renewQuote({ wallet, fee }: WithdrawArgs, quoteId: string): Promise<string> {
    const { symbol, network } = wallet;
    const quote = symbol ? await this.getWithdrawalFee(symbol, network) : undefined;
    return quote && Number(quote.estimatedFee) === Number(fee) ? quote.quoteId : quoteId;
  }

  getWithdrawalFee(currency: string, network: string): Promise<WithdrawalFee | undefined> {
    return this.chainClient.getWithdrawalFee({ currency, network });
  }

  /** Returns false, since the chain accepts any number of parallel transactions. */
  async checkPendingTx(): Promise<boolean> {
    return false;
  }

  /** Adds the key of a device or an external wallet to a new account. */
  async addAccountKey({
    decodedKey: key,
    deviceName: keyName,
    createdActor: actor,
  }: {
    decodedKey: DecodedKey;
    deviceName: string;
    createdActor: string;
  }): Promise<TransactResult> {
    const chainInfo = await readAccount(this.chainClient, actor);
    await requireOnlyOwnKeys(chainInfo, [...(await this.getAvailableKeys()), key.key]);
    const authorization = [{ actor, permission: EPermissions.owner }] as const;
    const actions = generateActionsToAddAccountKey({ key, keyName, authorization, chainInfo });
    if (actions.length === 0) throw new Error('Could not add tolvane keys');
    return this.chainClient.api.transact({ actions }, { blocksBehind: TRANSACT_BLOCKS_BEHIND });
  }

  // The signature provider

  private get signatureProvider(): SignatureProvider {
    const { signatureProvider } = this.chainClient.api;
    if (!signatureProvider) throw new Error('There is no signature provider');
    return signatureProvider;
  }

  initSignatureProvider(provider: SignatureProvider): void {
    this.chainClient.api.signatureProvider = provider;
  }

  setStoreToSignatureProvider(store: StoreHandle): void {
    const { signatureProvider } = this.chainClient.api;
    if (signatureProvider instanceof NorvixSignatureProvider) signatureProvider.setStore(store);
  }

  setNavigationToSignatureProvider(navigation: PinCodeNavigation): void {
    const { signatureProvider } = this.chainClient.api;
    if (signatureProvider instanceof NorvixSignatureProvider) {
      signatureProvider.setNavigation(navigation);
    }
  }

  async getAvailableKeys(): Promise<string[]> {
    return this.signatureProvider.getAvailableKeys();
  }

  async sign(args: SignArguments): Promise<SignedTransaction> {
    return this.signatureProvider.sign(args);
  }

  // Requests of other applications

  /**
   * Makes a payment that a site has requested. If the site repeats its request after an unknown outcome, it
   * is not paid a second time.
   */
  sendRequested(
    actions: PlainAction[],
    sign: () => Promise<SignedTransaction>,
    site?: string,
  ): Promise<NorvixReceipt> {
    // Each request counts as a new visit, because the site may have corrected a transaction that was refused.
    noteThatUserHasLeft();
    const identity = ['requested', site, ...actions];
    const signPayment = () => this.signUnlessLost(identity, sign);
    // A shop that asks again may have a new price.
    const [action, ...others] = actions;
    const isPayment = action?.name === Transfer && action.data.quantity && others.length === 0;
    const purpose = isPayment ? ['requested', site, action.data.to] : identity;
    return this.pay(identity, signPayment, purpose).catch(receiptIfPaidEarlier<NorvixReceipt>);
  }

  /** Returns a contract's ABI from a node, to decode a requested action. The node may have forged the ABI. */
  getAbi(account: { toString(): string }): Promise<Abi> {
    return this.chainClient.requested.getAbi(String(account));
  }

  generateTapos(
    transaction: Partial<TaposHeader>,
    expireSeconds: number,
    info?: ChainInfo,
    blocksBehind?: number,
    useLastIrreversible?: boolean,
  ): Promise<TaposHeader> {
    return this.chainClient.api.generateTapos(
      info,
      transaction,
      blocksBehind,
      useLastIrreversible,
      expireSeconds,
    );
  }

  /**
   * Converts a signed transaction to the format in which services accept it as a proof. It must not have been
   * broadcast.
   */
  static buildSuccessTransactData(
    {
      signatures,
      transactionHeader,
    }: Required<Pick<TransactResult, 'signatures' | 'transactionHeader'>>,
    signer: AuthRecord,
  ): SuccessTransactData {
    const transaction = deepCopy({
      max_net_usage_words: 0,
      max_cpu_usage_ms: 0,
      delay_sec: 0,
      context_free_actions: [],
      transaction_extensions: [],
      ...transactionHeader,
    });
    return { signatures: signatures.map(String), transaction, signer: signerOf(signer) };
  }
}

const nvxText = (amount: string) => toAssetString(amount, AMOUNT_PRECISION, NVX_SYMBOL);

const stakeAction = (auth: AuthRecord, amount: string) =>
  ownAction(auth, EOSIO, Stake, {
    from: auth.actor,
    receiver: auth.actor,
    stake_nvx_quantity: nvxText(amount),
  });

const claimAction = (auth: AuthRecord) => ownAction(auth, EOSIO, Claim, { owner: auth.actor });

/** Votes for the producers. The chain requires their names sorted by character codes. */
const voteAction = (auth: AuthRecord, producers: readonly string[]) =>
  ownAction(auth, EOSIO, SelectValidators, {
    voter: auth.actor,
    proxy: '',
    producers: [...producers].sort(),
  });

/** Throws for an invalid name, because the chain's library would turn "alIce" into "al.ce". */
function checkRecipient(actor: string): void {
  if (!isExactAccountName(actor)) throw new Error(translate('errors.accountNotFound', { actor }));
  if (isSystemAccount(actor))
    throw new Error(translate('send.invalidAddress', { chain: NORVIX_CHAIN_NAME }));
}

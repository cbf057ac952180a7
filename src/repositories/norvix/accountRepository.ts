import { readAccount } from '@libs/chain-api/accounts';
import type { HistoryAction } from '@libs/chain-api/historyTransforms';
import { encodeName } from '@libs/chain-api/names';
import { isRefusedByChain } from '@libs/chain-api/nodeClient';
import { isBusy, RpcError } from '@libs/chain-api/rpcError';
import { stripEmojis } from '@libs/chain-api/stripEmojis';
import { UNCHECKED_FEATURES } from '@libs/chain-api/walletServices';
import { readOr } from '@libs/http/readOr';
import { readRows } from '@libs/http/rows';
import { creatorLine } from '@/lib/creatorText';
import { EErrorCodes, ERROR_MESSAGES, getErrorMessage } from '@/lib/errors';
import { convertNorvixPhraseToPvtKey } from '@/services/keys/conversions';
import { norvixKeyPair, parseNorvixPrivateKey } from '@/services/keys/norvixKeys';
import { translate } from '@/translations/translate';
import type {
  AccountProfile,
  AuthorizerEntry,
  AuthRecord,
  ChainAccount,
  CreateAccountParams,
  CredentialRow,
  KYCAvailableFeatures,
  ServiceError,
  WaKeyRecord,
} from '@/types/accounts';
import { EOSIO_NORVIX } from '@/types/chains';
import { EPermissions, WA_CONTRACT } from '@/types/contractNames';
import type { NorvixAction, NorvixHistory } from '@/types/history';
import type { KeyPairStrings, NorvixAccountRepository, TransactResult } from '@/types/repositories';
import { ETransactionActionTypes, MAX_TXS_LIMIT } from '../constants';
import { responseIsError, toServiceError } from '../webServices/serviceError';
import { createProofAction, ownAction } from './ownAction';
import { RepositoryNorvix } from './repositoryNorvix';
import { TransactionRepository } from './transactionRepository';

/** Three nodes send these profiles at once, each with a photo: more would take too long on a slow connection. */
const SEARCH_ACCOUNTS_LIMIT = 7;

/**
 * Shortens the name of a profile to one clean line. The chain accepts any string, and the name is shown
 * beside amounts and recipients.
 */
const withCleanName = (profile: AccountProfile): AccountProfile => ({
  ...profile,
  name: creatorLine(profile.name),
});

/** Returns whether a service has sent no response, or none that could be read. */
const isUnreadable = (error: unknown): boolean =>
  error instanceof RpcError && error.json === 'Error';

/** Drops the texts of a service, because the sign-up would show them as the wallet's own. */
const withKnownCode = ({ error }: ServiceError): ServiceError => ({
  error: ERROR_MESSAGES[error] ? error : EErrorCodes.SomethingWentWrong,
});

const notFoundMessage = (actor: string) =>
  `Error fetching account info or account with name - "${actor}" is not found`;

/** Reads and changes Norvix accounts, and registers their owners at the wallet's identity service. */
export class AccountRepository extends RepositoryNorvix implements NorvixAccountRepository {
  /** Returns the account with its permissions, or null if it does not exist or no node responds. */
  getAuthInfo(actor: string): Promise<ChainAccount | null> {
    return readOr(null, notFoundMessage(actor), () => readAccount(this.chainClient, actor));
  }

  async accountExists(actor: string): Promise<boolean> {
    try {
      await this.chainClient.rpc.get_account(actor);
      return true;
    } catch (error) {
      if (isRefusedByChain(error)) return false;
      throw new Error(translate('errors.rpcError'), { cause: error });
    }
  }

  getAccountsByAuthorizers(keys: string[]): Promise<AuthorizerEntry[] | undefined> {
    return readOr(undefined, 'Error while fetching accounts', async () => {
      const { accounts } = await this.chainClient.rpc.get_accounts_by_authorizers([], keys);
      const { PublicKey } = await import('@libs/chain-api/antelope');
      // Nodes can name a key in the legacy format, which does not exist for R1 keys.
      const texts = keys
        .map((text) => PublicKey.from(text))
        .flatMap((key) => (key.type === 'K1' ? [`${key}`, key.toLegacyString()] : `${key}`));
      // Rows with other keys are not decoded, since phones need a moment for each.
      return readRows(accounts, (row) =>
        texts.includes(row.authorizing_key ?? '') && encodeName(row.account_name) !== '0'
          ? row
          : undefined,
      );
    });
  }

  /** Returns the account's profile, which contains its display name and its avatar. */
  getAccountInfo(actor: string): Promise<AccountProfile | undefined> {
    return readOr(undefined, 'Error fetching info with current actor', async () => {
      const profile = await this.chainClient.getNorvixAvatar(actor);
      return profile && withCleanName(profile);
    });
  }

  /** Returns the names of the accounts that a public key controls. */
  getKeyAccounts(publicKey: string): Promise<string[] | null> {
    return readOr(null, 'Error fetching accounts with current public key', async () => {
      const { PublicKey } = await import('@libs/chain-api/antelope');
      // Some sources know only the legacy format, which does not exist for R1 keys.
      const key = PublicKey.from(publicKey);
      const text = key.type === 'K1' ? key.toLegacyString() : `${key}`;
      // Strangers can name the key in a permission of their own accounts.
      return this.chainClient.getKeyAccounts(text, [EPermissions.active, EPermissions.owner]);
    });
  }

  /** Returns profiles sorted by account name, beginning at the name `text`. */
  searchAccounts(text: string): Promise<AccountProfile[]> {
    return readOr([], 'Error searching accounts', async () =>
      (await this.chainClient.getNorvixAvatars(text, SEARCH_ACCOUNTS_LIMIT)).map(withCleanName),
    );
  }

  isAccountVerified(actor: string): Promise<boolean> {
    return readOr(false, notFoundMessage(actor), async () => {
      const [check] = await this.chainClient.rpc.isLightKYCVerified(actor);
      return check?.isLightKYCVerified === true;
    });
  }

  /** Changes the avatar, the name or both. Without a new value no transaction is signed. */
  async updateProfile({
    auth,
    avatar,
    displayName = '',
  }: {
    auth: AuthRecord;
    avatar?: string;
    displayName?: string;
  }): Promise<TransactResult | undefined> {
    const { UpdateAvatar, UpdateDisplayName } = ETransactionActionTypes;
    const { actor: acc } = auth;
    const name = stripEmojis(displayName).trim();
    const actions = [
      ...(avatar ? [ownAction(auth, EOSIO_NORVIX, UpdateAvatar, { acc, ava: avatar })] : []),
      ...(name ? [ownAction(auth, EOSIO_NORVIX, UpdateDisplayName, { acc, name })] : []),
    ];
    return actions.length > 0 ? this.transact({ actions }, auth) : undefined;
  }

  /** Returns the account's newest actions that have the given name and move the given token. */
  async getActionsFromHyperion(
    actor: string,
    symbol: string,
    contract: string,
    action: string,
  ): Promise<NorvixHistory | ServiceError> {
    // Both lists must come from the same indexer, or a payment could be missing in them, or be there twice.
    const indexer = this.chainClient.createIndexer();
    const readTransfers = async (restriction: Record<string, string> = {}) => {
      const token = { 'act.account': contract, 'act.name': action, 'transfer.symbol': symbol };
      const filter = {
        isActive: true,
        hyperionQuery: (_: string, query: Record<string, unknown>) =>
          Object.assign(query, token, restriction),
      };
      const options = { limit: MAX_TXS_LIMIT, sort: 'desc', skip: 0, actionFilters: [filter] };
      const { actions } = await this.chainClient.getActionsFromHyperion(actor, options, indexer);
      const transfers = readRows(actions, (row) => (isTransfer(row) ? row : undefined));
      return transfers.filter((transfer) => involves(transfer, actor));
    };
    try {
      // The account's own payments are also read separately, because anybody can fill the newest page with tiny ones.
      const [newest, own, isOutdated = false] = await Promise.all([
        readTransfers(),
        readTransfers({ 'transfer.from': actor }),
        indexer?.isOutdated(),
      ]);
      const listed = new Set(newest.map(idOf));
      const olderOwn = own.filter((transfer) => !listed.has(idOf(transfer)));
      return { actions: [...newest, ...olderOwn], isOutdated };
    } catch (error) {
      debug.error('Error fetching actions', error);
      return toServiceError(error);
    }
  }

  /**
   * Returns the code of an error that the service has sent. One of them asks for the code that the service has sent by
   * e-mail.
   */
  async createAccount(
    params: CreateAccountParams,
  ): Promise<{ user: { chainAccount: string } } | ServiceError> {
    const name = stripEmojis(params.name).trim();
    if (!name) {
      return { error: 'Display name is required and must not contain invalid characters.' };
    }
    try {
      const response = await this.chainClient.createAccount({ ...params, name });
      if (responseIsError(response)) return withKnownCode(response);
      return response.user?.chainAccount ? response : { error: EErrorCodes.SomethingWentWrong };
    } catch (error) {
      debug.error('Error creating account', error);
      const isRefused = error instanceof RpcError && !isUnreadable(error) && !isBusy(error);
      return isRefused ? withKnownCode(toServiceError(error)) : { error: EErrorCodes.NoResponse };
    }
  }

  async isTermsOfServiceAccepted(account: string): Promise<boolean> {
    const status = await this.chainClient.isTermsOfServiceAccepted({ account });
    if (!('termsOfService' in status)) throw new RpcError();
    const { termsOfService, privacyPolicy = true } = status;
    return termsOfService === true && privacyPolicy === true;
  }

  async acceptTermsOfService(token: string): Promise<void> {
    try {
      await this.chainClient.acceptTermsOfService({ token });
    } catch (error) {
      const text = getErrorMessage(error);
      debug.error('Error during accepting terms of service', text);
      throw new Error(text, { cause: error });
    }
  }

  /** Logs in to the identity service with a signature of the account. */
  async getAuthToken(auth: AuthRecord, email?: string, verificationCode?: string): Promise<string> {
    const { signatures, transactionHeader } = await this.transact(
      { actions: [createProofAction(auth)] },
      auth,
      { broadcast: false },
    );
    if (!signatures || !transactionHeader) throw new Error('Could not generate auth');
    const proof = TransactionRepository.buildSuccessTransactData(
      { signatures, transactionHeader },
      auth,
    );
    const response = await this.chainClient.loginAccountV3({ ...proof, email, verificationCode });
    if (responseIsError(response)) throw new RpcError(response);
    if (!response.token) throw new Error('Could not generate auth');
    return response.token;
  }

  /**
   * Returns the account's passkeys, RSA keys and Ethereum keys from the credentials contract. Two nodes must agree,
   * because the app saves these keys, and a browser cannot sign with a passkey whose credential id is false.
   */
  fetchCredentials(actor: string): Promise<CredentialRow[]> {
    const key = encodeName(actor);
    return this.chainClient.rpc.readAgreedRows<CredentialRow>({
      code: WA_CONTRACT,
      scope: WA_CONTRACT,
      table: 'credentials',
      index_position: 2,
      key_type: 'i64',
      lower_bound: key,
      upper_bound: key,
      limit: -1,
    });
  }

  /** Checks that this device can sign with the key, and throws if it cannot. Nothing is broadcast. */
  async authenticateDevice(auth: AuthRecord, selectedWaKey: WaKeyRecord): Promise<boolean> {
    const keepSelectedKey = true;
    const { signer, signatures, resolvedTransaction } = await this.transact(
      { actions: [createProofAction(auth)] },
      { ...auth, selectedWaKey },
      { broadcast: false },
      undefined,
      keepSelectedKey,
    );
    return Boolean(signer && signatures && resolvedTransaction);
  }

  getKYCAvailableFeatures(actor: string): Promise<KYCAvailableFeatures> {
    return readOr({}, 'Error during fetching KYC available features', async () => {
      const features = await this.chainClient.getAvailableFeatures(actor);
      // `UNCHECKED_FEATURES` would tell the user "Unauthorized Access" while the service is only down.
      return features === UNCHECKED_FEATURES ? {} : { ...features };
    });
  }

  getPbAndPvtKeysFromKeyOrPhrase(keyOrPhrase: string): Required<KeyPairStrings> {
    try {
      const { type, secret } = parseNorvixPrivateKey(convertNorvixPhraseToPvtKey(keyOrPhrase));
      return norvixKeyPair(secret, type);
    } catch {
      // The string can be a mistyped secret, so no error message may contain any of it.
    }
    throw new Error('Invalid Key');
  }
}

/** Returns whether an action has all data that the row of a transfer shows. */
function isTransfer(action: HistoryAction): action is HistoryAction & NorvixAction {
  const { data } = action.action_trace.act;
  if (typeof action.trx_id !== 'string' || Number.isNaN(Date.parse(action['@timestamp']))) {
    return false;
  }
  const isString = (member: string) => typeof data?.[member] === 'string';
  return (
    ['from', 'to', 'symbol'].every(isString) && /^\d{1,19}(\.\d{1,18})?$/.test(`${data.amount}`)
  );
}

/** One transaction can contain several transfers. */
const idOf = ({ trx_id, action_trace: { act } }: HistoryAction) =>
  `${trx_id} ${JSON.stringify(act.data)}`;

/**
 * Returns whether the account is the payer or the recipient. A contract can notify any account of a
 * transfer, and the indexer then lists it for that account too.
 */
function involves({ action_trace: { act } }: NorvixAction, actor: string): boolean {
  return act.data.from === actor || act.data.to === actor;
}

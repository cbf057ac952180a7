import type { WithdrawalFeeQuote } from '@libs/bridge/schemas';
import { chainSettings } from '@libs/chain-constants/chainSettings';
import { isObject } from '@libs/http/isObject';
import type { ChainClient } from './chainClient';
import { isBusy, RpcError, UnconfirmedError } from './rpcError';
import { pathPart } from './urlBuilder';

/** The document that lists a network's current services in order of preference. */
export interface ChainEndpointsInfo {
  rpcEndpoints: string[];
  actionsRpcEndpoints: string[];
  hyperionEndpoints: string[];
}

export interface Location {
  /** The two letters of ISO 3166-1. */
  country_code: string;
  region_code: string;
}

/** The features that an account may use. Each value is "TRUE", "FALSE" or "NEEDS_KYC". */
export interface KYCAvailableFeatures {
  fiat?: string;
  bridge?: string;
  swap?: string;
  brim?: string;
}

export interface CreateAccountBody {
  email: string;
  name: string;
  chainAccount: string;
  ownerPublicKey: string;
  activePublicKey: string;
  verificationCode?: string;
}

/**
 * A signed transaction that has not been broadcast. `withdrawTavro` lets the bridge broadcast it. The other
 * services only take it as proof that the signer holds the account's key.
 */
export interface SignedBody {
  signatures: string[];
  transaction: Record<string, unknown>;
  signer: { actor: string; permission: string };
}

interface GeneratedAddress {
  /** The deposit address, which may be followed by "?memo=" and a memo. */
  address: string;
  memo?: string | null;
}

/**
 * Returns the response of a service that must send one.
 *
 * @throws if the service has reported success without a readable response
 */
async function requireResponse<T>(response: Promise<T | undefined>): Promise<T> {
  const json = await response;
  if (!isObject(json)) throw new RpcError();
  return json;
}

/** Returns the network's current services, or undefined if the document cannot be loaded. */
export async function getChainInfo({
  constants,
  get,
}: ChainClient): Promise<ChainEndpointsInfo | undefined> {
  const network = constants.CHAIN === 'norvix-test' ? 'norvix-test' : 'norvix';
  try {
    return await get<ChainEndpointsInfo>(chainSettings().norvix[network].chainInfo, {});
  } catch (error) {
    debug.error('getChainInfo error', error);
    return undefined;
  }
}

export async function getTokenPrices({ constants, get }: ChainClient) {
  try {
    const url = `${constants.TAVRO_NORVIX_ENDPOINT}/v1/chain/exchange-rates/info`;
    const [response, { exchangeRatesParser }] = await Promise.all([
      get(url),
      import('@libs/bridge/schemas'),
    ]);
    return exchangeRatesParser.parse(response);
  } catch (error) {
    debug.error('getTokenPrices error', error);
    throw new Error('Could not fetch exchange rates', { cause: error });
  }
}

/** Returns the fee of a withdrawal through the bridge, and the quote that the withdrawal must contain. */
export async function getWithdrawalFee(
  { constants, post }: ChainClient,
  { currency, network }: { currency: string; network: string },
): Promise<WithdrawalFeeQuote | undefined> {
  try {
    const url = `${constants.TAVRO_NORVIX_ENDPOINT}/v1/swaps/calculate-estimated-fee`;
    const [response, { withdrawalFeeQuoteParser }] = await Promise.all([
      post(url, { currency, network }),
      import('@libs/bridge/schemas'),
    ]);
    return withdrawalFeeQuoteParser.parse(response);
  } catch (error) {
    debug.error('getWithdrawalFee error', error);
    return undefined;
  }
}

/** Returns the location of the device's IP address. */
export const currentLocation = ({ constants, get }: ChainClient) =>
  requireResponse(get<Location>(`${constants.TAVRO_NORVIX_ENDPOINT}/v1/kyc/ip-info`));

/**
 * The result of `getAvailableFeatures` if the service did not respond. Compare with `===`, because a response
 * can contain the same values.
 */
export const UNCHECKED_FEATURES = { fiat: 'FALSE', bridge: 'FALSE', swap: 'FALSE', brim: 'FALSE' };

export async function getAvailableFeatures(
  { constants, get }: ChainClient,
  account: string,
): Promise<KYCAvailableFeatures> {
  try {
    const path = `/v2/kyc/by-chain-account/${pathPart(account)}/available-features`;
    return await requireResponse(get<KYCAvailableFeatures>(constants.TAVRO_NORVIX_ENDPOINT + path));
  } catch (error) {
    debug.error('getAvailableFeatures error', error);
    return UNCHECKED_FEATURES;
  }
}

export const createAccount = ({ constants, post }: ChainClient, body: CreateAccountBody) =>
  requireResponse(
    post<{ user: { chainAccount: string } }>(
      `${constants.TAVRO_NORVIX_ENDPOINT}/v2/users/create`,
      body,
    ),
  );

/** An older way to log in, which the wallet does not use. */
export const loginAccount = ({ constants, post }: ChainClient, body: unknown) =>
  requireResponse(post(`${constants.TAVRO_NORVIX_ENDPOINT}/v2/users/login`, body));

export const loginAccountV3 = (
  { constants, post }: ChainClient,
  body: SignedBody & { email?: string; verificationCode?: string },
) =>
  requireResponse(
    post<{ token: string }>(`${constants.TAVRO_NORVIX_ENDPOINT}/v3/users/login`, body),
  );

export const isTermsOfServiceAccepted = async (
  { constants, get }: ChainClient,
  { account }: { account: string },
) => {
  const path = `/v1/users/by-chain-account/${pathPart(account)}/legal-doc-status`;
  return requireResponse(
    get<{ termsOfService?: boolean; privacyPolicy?: boolean }>(
      constants.TAVRO_NORVIX_ENDPOINT + path,
    ),
  );
};

export const acceptTermsOfService = (
  { constants, patch }: ChainClient,
  { token }: { token: string },
) =>
  patch(
    `${constants.TAVRO_NORVIX_ENDPOINT}/v1/users/me/legal-doc-status`,
    { termsOfService: true, privacyPolicy: true },
    {
      Authorization: `Bearer ${token}`,
      'Content-Type': 'application/json',
      Accept: '*/*',
      'Accept-Encoding': 'gzip, deflate',
      Connection: 'keep-alive',
    },
  );

export const otcQuote = async (
  { constants, get }: ChainClient,
  quote: { baseSymbol: string; baseAmount: number | string; quoteSymbol: string },
) => {
  const parts = [quote.baseSymbol, String(quote.baseAmount), quote.quoteSymbol].map(pathPart);
  return requireResponse(get(`${constants.SWAP_URL}/v1/quote/${parts.join('/')}`));
};

export const otcOrder = async ({ constants, get }: ChainClient, id: string) =>
  requireResponse(get(`${constants.SWAP_URL}/v1/order/${pathPart(id)}`));

/**
 * Creates a deposit address on another network for the account that has signed the body. `wallet` is the bridge's name
 * for the coin on that network, such as "USDC-XLM".
 */
export const generateAddress = (
  { constants, post }: ChainClient,
  body: SignedBody & { coin: string; wallet: string },
) => requireResponse(post<GeneratedAddress>(`${constants.WRAP_SERVER_URL}/address/generate`, body));

export const deleteAddress = ({ constants, post }: ChainClient, body: unknown) =>
  requireResponse(post(`${constants.WRAP_SERVER_URL}/address/delete`, body));

/**
 * Returns whether the bridge can broadcast a payment despite this error. After a conflict (409) it may have refused only
 * the copy of a request that was delivered twice.
 */
const mayStillBroadcast = (error: RpcError): boolean =>
  (error.status ?? 0) >= 500 || error.status === 409 || isBusy(error);

/** Sends a signed withdrawal to the bridge, which broadcasts it. */
export async function withdrawTavro(
  { constants, post }: ChainClient,
  body: SignedBody & { quoteId: string },
): Promise<{ success: boolean; id: string }> {
  try {
    const url = `${constants.WRAP_SERVER_URL}/withdraw`;
    const response = await requireResponse(post<{ success: boolean; id: string }>(url, body));
    if (response.success === false || ('error' in response && response.error))
      throw new RpcError(response);
    // A proxy in front of the bridge could send any other response, such as "{}".
    if (response.success !== true) throw new RpcError();
    return response;
  } catch (error) {
    const isRefused =
      error instanceof RpcError && isObject(error.json) && !mayStillBroadcast(error);
    throw isRefused ? error : new UnconfirmedError({ cause: error });
  }
}

/** Returns the account's withdrawals through the bridge. */
export const withdrawalHistoryTavro = async ({ constants, get }: ChainClient, account: string) =>
  requireResponse(get(`${constants.WRAP_SERVER_URL}/withdrawals/${pathPart(account)}`));

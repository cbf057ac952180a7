import { getErrorMessage } from '@/lib/errors';
import { ONE_SECOND } from '@/lib/time';
import { wait } from '@/lib/wait';
import type { WcRequestEvent } from '@/types/signingRequests';
import { findRepeated, rememberPayment } from '../web/siteReceipts';
import {
  EEthMethod,
  formatJsonRpcError,
  formatJsonRpcResult,
  type JsonRpcResponse,
} from './protocol';
import { readCall } from './readCall';
import { loadKit, web3wallet } from './web3wallet';

const RETRY_DELAY_MS = 5 * ONE_SECOND;

/**
 * The response for an unknown outcome. A site that received "failed" would ask its user to pay in
 * another way.
 */
export const UNCONFIRMED = {
  code: -32002,
  message: 'The transaction is not confirmed. It may still go through.',
};

const responded = new WeakSet<WcRequestEvent>();
const storageKey = ({ id }: WcRequestEvent) => `wallet:response:${id}`;

const isPending = ({ id }: WcRequestEvent): boolean =>
  web3wallet.instance?.getPendingSessionRequests().some((pending) => pending.id === id) ?? false;

/**
 * Tells whether a request still waits: it has no response, and neither it nor its session has
 * ended.
 */
export function isAwaited(request: WcRequestEvent): boolean {
  // WalletKit notices an expiry only at its next heartbeat, which does not run in the background.
  const expiry = request.params.request.expiryTimestamp ?? Number.POSITIVE_INFINITY;
  return isPending(request) && Date.now() <= expiry * ONE_SECOND;
}

/**
 * Sends the first response to a request, and ignores others. Callers do not wait until it is delivered,
 * since the relay may be down.
 */
export function respond(request: WcRequestEvent, response: JsonRpcResponse): void {
  if (responded.has(request)) return;
  responded.add(request);
  deliver(request, response).catch(logFailure);
  const payment = payments.get(request);
  if (payment && 'result' in response) rememberPayment(payment, response.result);
}

/** The payments that the user has authorised. */
const payments = new WeakMap<WcRequestEvent, string>();

/**
 * Returns what moves money, or undefined for other requests. A site that repeats a payment may estimate its fee again,
 * have a new session, or leave out what it does not need, such as the payer.
 */
function paymentOf({ params }: WcRequestEvent, payer: string): string | undefined {
  const call = readCall(params);
  if (call.kind !== 'transaction') return undefined;
  const { to = '', value = 0n, data = '' } = call.transaction;
  return [params.chainId, payer, to, value, data].join().toLowerCase();
}

/** Must be called before the transaction of a request is broadcast. */
export async function notePayment(request: WcRequestEvent): Promise<void> {
  const payment = payments.get(request);
  if (payment) await rememberPayment(payment);
}

/**
 * Sends the receipt of the same payment if the payer, which is the wallet's address, has just made it and the user wants
 * no other one. Returns undefined if it sends nothing.
 */
export async function respondIfPaid(
  request: WcRequestEvent,
  payer: string,
): Promise<{ receipt?: unknown } | undefined> {
  const payment = paymentOf(request, payer);
  if (!payment) return undefined;
  payments.set(request, payment);
  const earlier = await findRepeated(payment);
  if (!earlier) return undefined;
  const { receipt } = earlier;
  // Without a receipt, the app was closed during the first payment, which may have been made.
  const response = receipt
    ? formatJsonRpcResult(request.id, receipt)
    : formatJsonRpcError(request.id, UNCONFIRMED);
  respond(request, response);
  return earlier;
}

/** Tells the site that the user has rejected its request. */
export async function respondWithRejection(request: WcRequestEvent): Promise<void> {
  const { getSdkError } = await loadKit();
  respond(request, formatJsonRpcError(request.id, getSdkError('USER_REJECTED')));
}

/**
 * Returns the response of an earlier run of the app to a payment. The request must not be shown again, or the user
 * would pay twice. It is still pending if the response could not be delivered, and pending again if the relay has
 * repeated the site's message.
 */
export async function earlierResponse(
  request: WcRequestEvent,
): Promise<JsonRpcResponse | undefined> {
  const { history, storage } = (await web3wallet.require()).core;
  const delivered = history.records.get(request.id)?.response;
  if (delivered) return { id: request.id, jsonrpc: '2.0', ...delivered };
  return storage.getItem<JsonRpcResponse>(storageKey(request));
}

/**
 * Saves a response that the site receives at the next start of the app, unless it has received another
 * one before.
 */
export async function saveResponse(request: WcRequestEvent, response: JsonRpcResponse) {
  const { storage } = (await web3wallet.require()).core;
  await storage.setItem(storageKey(request), response).catch(logFailure);
}

async function deliver(request: WcRequestEvent, response: JsonRpcResponse): Promise<void> {
  const kit = await web3wallet.require();
  const isPayment = request.params.request.method === EEthMethod.EthSendTransaction;
  if (isPayment) await saveResponse(request, response);
  while (isPending(request)) {
    try {
      await kit.respondSessionRequest({ topic: request.topic, response });
      // WalletKit keeps a request and its response for 30 days, which only `earlierResponse` needs.
      if (!isPayment) kit.core.history.delete(request.topic, request.id);
      break;
    } catch (error) {
      logFailure(error);
      await wait(RETRY_DELAY_MS);
    }
  }
  if (isPayment) await kit.core.storage.removeItem(storageKey(request));
}

const logFailure = (error: unknown) =>
  debug.error('A site did not receive its response', getErrorMessage(error));

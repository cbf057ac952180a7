import { toBigInt } from '@libs/evm/evmWallet';
import type { EvmTypedData } from '@libs/evm/types';
import { isObject } from '@libs/http/isObject';
import { NumberConverter } from '@/lib/numbers/NumberConverter';
import {
  getCanonicalChainName,
  getChainNameById,
  parseChain,
} from '@/services/walletConnect/chainIds';
import { readCall, type SiteCall, type SiteTransaction } from '@/services/walletConnect/readCall';
import { isHexBytes } from '@/services/walletConnect/values';
import { translate } from '@/translations/translate';
import { type ChainName, EVM_TOKENS_SYMBOLS, TAVRO_SYMBOL } from '@/types/chains';
import type { WcRequestEvent } from '@/types/signingRequests';
import type { Fee } from '../requestKind';
import { tokenCallLines } from './tokenCallLines';

/**
 * A row about a request. `value` is shown beside the label, and `lines` below it. Each long line is
 * cut until the user opens it.
 */
export interface CallRow {
  label: string;
  value?: string;
  unit?: string;
  lines?: string[];
}

export const unreadableText = ({ field }: Extract<SiteCall, { kind: 'unreadable' }>): string =>
  translate('signingRequest.unreadable', { field: field.slice(0, 80) });

/** Lists everything that the request asks the wallet to sign or do. */
export function callRows(params: WcRequestEvent['params'], fee?: Fee): CallRow[] {
  const { chainId, request } = params;
  return [
    { label: translate('titles.chain'), value: chainId && getChainNameById(chainId) },
    { label: translate('titles.method'), value: request.method },
    ...rowsOf(readCall(params), chainId, fee),
  ].filter(({ value, lines }) => value || lines?.some(Boolean));
}

function rowsOf(call: SiteCall, chain: string, fee?: Fee): CallRow[] {
  switch (call.kind) {
    case 'message':
      return [{ label: translate('titles.message'), lines: [call.text] }];
    case 'transaction':
      return transactionRows(call.transaction, coinOf(chain), fee);
    case 'typedData':
      return typedDataRows(call.data);
    case 'switch': {
      const name = getChainNameById(call.chainId);
      return [
        { label: translate('titles.newChainId'), value: call.chainId },
        { label: translate('titles.newChainName'), value: name === call.chainId ? '' : name },
      ];
    }
    case 'unreadable':
      return [{ label: translate('signingRequest.cannotBeSigned'), lines: [unreadableText(call)] }];
  }
}

function coinOf(chain = ''): string | undefined {
  const network = getCanonicalChainName(parseChain(chain));
  const symbols: Partial<Record<ChainName, string>> = EVM_TOKENS_SYMBOLS;
  return network && (symbols[network] ?? TAVRO_SYMBOL);
}

function inCoins(wei: bigint | undefined): string | undefined {
  if (wei === undefined) return undefined;
  const coins = new NumberConverter(String(wei), 18).asString;
  return coins.includes('.') ? coins : `${coins}.0`;
}

function transactionRows(transaction: SiteTransaction, unit?: string, fee?: Fee): CallRow[] {
  const { value, to, gasLimit, nonce, data } = transaction;
  // The wallet may have changed the price that the site has requested.
  const gasPrice =
    transaction.gasPrice === undefined ? undefined : toBigInt(fee?.quote?.transaction.gasPrice);
  const coins = value ? { value: `-${inCoins(value)}`, unit } : undefined;
  // Only a false token takes coins. A call to the user's own address would look as if it sold its tokens for them.
  const token = coins ? undefined : fee?.quote?.token;
  return [
    // What happens to tokens is not in the last row, because a site can push that one off the screen.
    { label: translate('amount'), ...coins, lines: tokenCallLines(data, token) },
    feeRow(fee, unit),
    { label: translate('titles.to'), lines: [to ?? translate('signingRequest.newContract')] },
    { label: translate('titles.gasPrice'), value: inCoins(gasPrice), unit },
    { label: translate('titles.gasLimit'), value: gasLimit?.toString() },
    { label: translate('signingRequest.nonce'), value: nonce?.toString() },
    { label: translate('titles.data'), lines: data ? [data] : [] },
  ];
}

function feeRow(fee?: Fee, unit?: string): CallRow {
  const label = translate('signingRequest.maxFee');
  if (!fee) return { label };
  if (fee.quote) return { label, value: inCoins(fee.quote.maxFee), unit };
  return fee.failure ? { label, lines: [fee.failure] } : { label, value: '…' };
}

/**
 * Lists every signed field, because typed data can permit a site to take all of the user's tokens.
 * A mail, as in the example of EIP-712, also gets rows for its text and its recipient. Other data do not: a site can
 * add a field "contents" to some permits, and its text would stand above what the permit allows.
 */
function typedDataRows({ primaryType, domain, message }: Required<EvmTypedData>): CallRow[] {
  const { contents, to } = primaryType === 'Mail' ? message : {};
  const { name, wallet } = isObject(to) ? to : ({} as Record<string, unknown>);
  const summary = (value: unknown) => (typeof value === 'string' ? [value] : []);
  return [
    { label: translate('titles.primaryType'), value: primaryType },
    { label: translate('titles.contents'), lines: summary(contents) },
    { label: translate('titles.name'), lines: summary(name) },
    { label: translate('titles.wallet'), lines: summary(wallet) },
    { label: translate('titles.message'), lines: fieldLines(message) },
    { label: translate('signingRequest.domain'), lines: fieldLines(domain) },
  ];
}

/**
 * Returns lines like `to.name: "Bob"`. Strings are quoted, so that their line breaks cannot pose as
 * further fields.
 */
function fieldLines(value: unknown, path: string[] = []): string[] {
  const entries = typeof value === 'object' && value ? Object.entries(value) : [];
  if (entries.length > 0) {
    return entries.flatMap(([name, member]) => fieldLines(member, [...path, name]));
  }
  if (path.length === 0) return [];
  const isPlain = typeof value === 'bigint' || isHexBytes(value);
  return [`${path.join('.')}: ${isPlain ? value : JSON.stringify(value)}`];
}

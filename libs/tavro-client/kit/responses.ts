import { readRows } from '@libs/http/rows';
import { hexToBytes } from '@noble/hashes/utils.js';
import { type ZodType, z } from 'zod';
import { decode } from './codec';
import { utxoFormat } from './formats';
import { type TavroHistoryTx, UtxoType } from './history';

// The schemas of responses from nodes, the indexer and the price service, as far as the kit reads them.

export function parseResponse<Value>(schema: ZodType<Value>, response: unknown): Value {
  const { data, error } = schema.safeParse(response);
  if (error) throw new Error('The response of the Tavro network cannot be read.', { cause: error });
  return data;
}

/**
 * Creates a schema that omits unreadable rows, so that they cannot hide the others. It throws if no row is
 * readable.
 */
const rowsOf = <Row>(parse: (row: unknown) => Row, maxRows?: number) =>
  z.array(z.unknown()).transform((rows) => readRows(rows.slice(0, maxRows), parse));

/**
 * No honest list is longer, except that of outputs. Each unreadable row costs an exception, and a million of them, which
 * are only 2 MB long, would freeze the app.
 */
const MAX_ROWS = 10_000;

/**
 * Decodes an output. Returns an empty list for an unknown kind of output, which is not an error of the node:
 * anybody can send one.
 */
function decodeKnownOutput(bytes: Uint8Array) {
  try {
    return [decode(utxoFormat, bytes)];
  } catch (error) {
    debug.error('An output of the Tavro network cannot be read', error);
    return [];
  }
}

const string = z.string();
/** No chain has longer integers. Computing with a million digits would freeze the app. */
const integer = string.regex(/^\d{1,78}$/);
/** A token's number of decimals, which is a number or a string. */
const denomination = z.coerce.string().regex(/^\d{1,2}$/);
const decimal = string.regex(/^\d+(\.\d+)?$/);
const seconds = z.number().optional();

const utxos = rowsOf((hex) => hexToBytes(hex as string)).transform((rows) =>
  rows.flatMap(decodeKnownOutput),
);
/** The addresses are only looked up, so they need no check. An error for each of many would freeze the app. */
export const utxosResponse = z.object({ utxos, used: z.array(z.unknown()) });

/** Only an attacker causes more outputs than this. */
const MANY_OUTPUTS = 10_000;
/** The length of the hex string of a locked output with one owner. That of a free one is shorter. */
const MAX_LENGTH = 242;
/** Where the id of the asset begins. The amount of an output with one owner is at the same distance from the end. */
const ASSET_START = 74;
const AMOUNT_START = -88;
const AMOUNT_END = -72;

/**
 * Removes outputs that the wallet cannot use from a response of `getUTXOs`: those with several owners and, if there are
 * many, also those of other assets and those that are worth less than a fee. For $0.50 a stranger can send 160,000 tiny
 * ones, or 200 with 3000 owners each. Decoding them at each reading would freeze the app.
 */
export function withoutUselessOutputs(response: unknown, assetID: string, fee: bigint): unknown {
  const { utxos } = (response ?? {}) as { utxos?: unknown };
  if (!Array.isArray(utxos)) return response;
  const areMany = utxos.length > MANY_OUTPUTS;
  const least = fee.toString(16).padStart(AMOUNT_END - AMOUNT_START, '0');
  const isWorthwhile = (hex: string) =>
    hex.startsWith(assetID, ASSET_START) && hex.slice(AMOUNT_START, AMOUNT_END) >= least;
  const isUseful = (hex: unknown) =>
    typeof hex === 'string'
      ? hex.length <= MAX_LENGTH && (!areMany || isWorthwhile(hex))
      : !areMany;
  return { ...(response as object), utxos: utxos.filter(isUseful) };
}

export const submitResponse = z.object({ txID: string });
export const statusResponse = z.object({ status: string, reason: string.optional() });
export const assetResponse = z.object({
  name: string,
  symbol: string,
  denomination: denomination.transform(Number),
});
export const baseFeeResponse = z.object({ baseFee: integer });
export const stakeResponse = z.object({ utxos });
export const supplyResponse = z.object({ supply: integer });
export const minStakeResponse = z.object({
  minValidatorStake: integer,
  minDelegatorStake: integer,
});

const validator = z.object({
  nodeID: string,
  startTime: integer.optional(),
  endTime: integer,
  stakeAmount: integer,
  delegatorWeight: integer.optional(),
  delegatorCount: integer.optional(),
  delegationFee: decimal,
  uptime: decimal,
});
export const validatorsResponse = z.object({
  validators: rowsOf((row) => validator.parse(row), MAX_ROWS),
});

const asset = z.object({
  assetId: string,
  amount: integer,
  denomination,
  symbol: string.optional(),
  name: string.optional(),
});

const historyUtxos = z
  .array(
    z.object({
      utxoId: string.optional(),
      amount: integer.optional(),
      addresses: z.array(string).optional(),
      utxoType: z.enum(UtxoType).optional().catch(undefined),
      staked: z.boolean().optional(),
      rewardType: string.optional(),
      consumedOnChainId: string.optional(),
      assetId: string.optional(),
      asset: asset.optional(),
    }),
  )
  .optional();

const historyTx: ZodType<TavroHistoryTx> = z.object({
  txType: string,
  txHash: string,
  memo: string.optional(),
  timestamp: seconds,
  blockTimestamp: seconds,
  destinationChain: string.optional(),
  nodeId: string.optional(),
  startTimestamp: seconds,
  endTimestamp: seconds,
  estimatedReward: integer.optional(),
  rewardTx: z.unknown().optional(),
  consumedUtxos: historyUtxos,
  emittedUtxos: historyUtxos,
  evmInputs: z.array(z.object({ fromAddress: string, asset })).optional(),
  evmOutputs: z.array(z.object({ toAddress: string, asset })).optional(),
});
export const historyResponse = z.object({
  transactions: rowsOf((row) => historyTx.parse(row), MAX_ROWS),
  nextPageToken: string.optional(),
});

const price = z.tuple([z.number(), z.number()]);
export const pricesResponse = rowsOf((row) => price.parse(row), MAX_ROWS);

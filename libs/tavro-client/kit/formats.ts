import { bytes, fixedBytes, list, oneOf, record, u16, u32, u64, type ValueOf } from './codec';
import { OutputType } from './types';

// The wire format of the X-Chain and the P-Chain, and of moves to and from the C-Chain. Amounts have 9
// decimals, times are Unix seconds.

const id = fixedBytes(32);
const address = fixedBytes(20);

/** From `locktime` on, `threshold` of the sorted addresses can spend the output together. */
const owners = { locktime: u64, threshold: u32, addresses: list(address) };

export const outputFormat = oneOf({
  [OutputType.TRANSFER]: record({ assetID: id, amount: u64, ...owners }),
  [OutputType.NFT]: record({ assetID: id, groupID: u32, payload: bytes, ...owners }),
  [OutputType.STAKEABLE_LOCK]: record({
    assetID: id,
    stakeableLocktime: u64,
    amount: u64,
    ...owners,
  }),
});

export const utxoFormat = record({ txID: id, index: u32, output: outputFormat });

/** `signerIndexes` are positions in the list of addresses of the output that is spent. */
const input = record({ txID: id, index: u32, assetID: id, amount: u64, signerIndexes: list(u32) });
/** An amount that an export takes from a C-Chain account. */
const debit = record({ address, amount: u64, nonce: u64 });
/** An amount that an import adds to a C-Chain account. */
const credit = record({ address, amount: u64 });

export const TxKind = {
  TRANSFER: 1,
  EXPORT: 2,
  IMPORT: 3,
  DELEGATION: 4,
  C_EXPORT: 5,
  C_IMPORT: 6,
} as const;

const inputs = list(input);
const outputs = list(outputFormat);
const common = { networkID: u32, chainID: id, inputs, outputs, memo: bytes };

const tx = oneOf({
  [TxKind.TRANSFER]: record(common),
  [TxKind.EXPORT]: record({ ...common, destination: id, exported: outputs }),
  [TxKind.IMPORT]: record({ ...common, source: id, imported: inputs }),
  [TxKind.DELEGATION]: record({
    ...common,
    nodeID: address,
    start: u64,
    end: u64,
    weight: u64,
    staked: outputs,
    rewardOwner: record(owners),
  }),
  [TxKind.C_EXPORT]: record({ ...common, destination: id, debits: list(debit), exported: outputs }),
  [TxKind.C_IMPORT]: record({ ...common, source: id, imported: inputs, credits: list(credit) }),
});

export const CODEC_VERSION = 1;
export const MAX_MEMO_BYTES = 256;

export const unsignedFormat = record({ version: u16, tx });

/** There is one credential per input or debit, with one signature (r, s, recovery) per signer. */
export const signedFormat = record({ version: u16, tx, credentials: list(list(fixedBytes(65))) });

export type Output = ValueOf<typeof outputFormat>;
export type AmountOutput = Extract<Output, { amount: bigint }>;
export type Input = ValueOf<typeof input>;
export type Transaction = ValueOf<typeof tx>;

export interface UTXO<Kind extends Output = Output> {
  txID: string;
  index: number;
  output: Kind;
}

/** Returns the id of an output. The inputs of a transaction must be sorted by these ids. */
export const utxoID = ({ txID, index }: Pick<UTXO, 'txID' | 'index'>): string =>
  txID + u32.write(index);

export const sumOf = (entries: readonly { amount: bigint }[]): bigint =>
  entries.reduce((sum, { amount }) => sum + amount, 0n);

export const transferOutput = (assetID: string, amount: bigint, owner: string): AmountOutput => ({
  kind: OutputType.TRANSFER,
  assetID,
  amount,
  locktime: 0n,
  threshold: 1,
  addresses: [owner],
});

const sortedBy = <Item>(items: readonly Item[], keyOf: (item: Item) => string): Item[] =>
  items
    .map((item) => ({ item, key: keyOf(item) }))
    .sort((a, b) => Number(a.key > b.key) - Number(a.key < b.key))
    .map(({ item }) => item);

// Nodes accept inputs and outputs only in this order, so that a transaction has only one id.
export const sortInputs = (items: readonly Input[]): Input[] => sortedBy(items, utxoID);
export const sortOutputs = (items: readonly Output[]): Output[] =>
  sortedBy(items, outputFormat.write);

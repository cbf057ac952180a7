/*
 * Turns the ledger's entries, which hold IDs and addresses in hexadecimal, into the rows that the
 * wallet's history reads. A request selects the entries of one chain by owner, cuts out a page and
 * converts just that page. Validator names come from the ledger too, while past prices are
 * calculated from the current one. The ledger is read afresh for each request and not changed.
 */
import { toChecksumAddress } from '@libs/evm/address';
import { formatID, formatNodeID, toBech32 } from '@libs/tavro-client/kit/addresses';
import { TxKind, type UTXO, utxoID } from '@libs/tavro-client/kit/formats';
import { type TavroHistoryTx, UtxoType, withoutChain } from '@libs/tavro-client/kit/history';
import type { Service, ServiceRequest } from '../service';
import { Refusal } from '../services/refusal';
import { queryNumber, routes } from '../services/routes';
import type { Emitted, Entry, Ledger } from './ledger';
import type { TavroNetwork } from './network';
import { CHAINS, DAY_S, TAVRO_NAMES } from './parameters';
import { withAllLists } from './rules';

// The services that read a Tavro network: the history indexer, the prices and the names of the
// validators.

const TX_TYPES = {
  [TxKind.TRANSFER]: 'BaseTx',
  [TxKind.EXPORT]: 'ExportTx',
  [TxKind.IMPORT]: 'ImportTx',
  [TxKind.DELEGATION]: 'AddPermissionlessDelegatorTx',
  [TxKind.C_EXPORT]: 'ExportTx',
  [TxKind.C_IMPORT]: 'ImportTx',
};

function assetOf({ assets }: Ledger, assetID: string, amount: bigint) {
  // An unknown asset gets no name, an empty symbol and denomination 0 instead of an error. Amounts
  // become strings because JSON cannot hold a bigint.
  const { name, symbol = '', denomination = 0 } = assets.get(assetID) ?? {};
  return {
    assetId: formatID(assetID),
    name,
    symbol,
    amount: String(amount),
    denomination: String(denomination),
  };
}

function toRow(ledger: Ledger, entry: Entry): TavroHistoryTx {
  const { hrp, chainIDs, assetID } = ledger.parameters;
  const { chain, tx, txID, time, peer, delegation } = entry;
  // Serves consumed and emitted outputs alike. Consumed ones have no `chain` or `role`, so the
  // chain of the entry stands in. `place` keeps the transaction ID and index, from which the
  // output's ID is made.
  const toUtxo = ({
    output,
    role,
    chain: spendableOn = chain,
    ...place
  }: UTXO & Partial<Emitted>) => {
    // Outputs of kinds without an amount count as 0.
    const asset = assetOf(ledger, output.assetID, 'amount' in output ? output.amount : 0n);
    // P-Chain rows repeat the asset ID and amount outside `asset`. A stake is marked as staked and
    // a reward with its receiver's role; other outputs get neither field, as spreading undefined
    // adds nothing.
    return {
      utxoId: formatID(utxoID(place)),
      addresses: output.addresses.map((address) => toBech32(hrp, address)),
      consumedOnChainId: formatID(chainIDs[spendableOn]),
      utxoType: role === 'staked' ? UtxoType.STAKE : UtxoType.TRANSFER,
      asset,
      ...(chain === 'P' && { assetId: asset.assetId, amount: asset.amount }),
      ...(role && (role === 'staked' ? { staked: true } : { rewardType: role })),
    };
  };
  // An import ends on the chain of its entry, an export on the peer. Transfers and delegations
  // have no peer, so the field is left out.
  const destination = 'source' in tx ? chain : peer;
  // A delegation is in `running` from its commit until the ledger pays it back, so its absence
  // means that it has ended.
  const hasEnded = delegation && !ledger.staking.running.has(delegation);
  // The time has another field name on the P-Chain. The estimated reward is the delegator's part:
  // with a reward of 100 and a validator fee of 2, it is 98.
  return {
    txType: TX_TYPES[tx.kind],
    txHash: formatID(txID),
    memo: Buffer.from(tx.memo, 'hex').toString('base64'),
    ...(chain === 'P' ? { blockTimestamp: time } : { timestamp: time }),
    consumedUtxos: entry.consumed.map(toUtxo),
    emittedUtxos: entry.emitted.map(toUtxo),
    ...(destination && { destinationChain: formatID(chainIDs[destination]) }),
    ...(tx.kind === TxKind.C_EXPORT && {
      evmInputs: tx.debits.map(({ address, amount }) => ({
        fromAddress: toChecksumAddress(`0x${address}`),
        asset: assetOf(ledger, assetID, amount),
      })),
    }),
    ...(tx.kind === TxKind.C_IMPORT && {
      evmOutputs: withAllLists(tx).credits.map(({ address, amount }) => ({
        toAddress: toChecksumAddress(`0x${address}`),
        asset: assetOf(ledger, assetID, amount),
      })),
    }),
    ...(delegation && {
      nodeId: formatNodeID(delegation.tx.nodeID),
      startTimestamp: Number(delegation.tx.start),
      endTimestamp: Number(delegation.tx.end),
      estimatedReward: String(delegation.reward - delegation.validatorFee),
    }),
    ...(hasEnded && { rewardTx: { stakingTxHash: formatID(txID) } }),
  };
}

function findTransactions({ ledger, parameters }: TavroNetwork, query: URLSearchParams) {
  const chain = CHAINS.find((name) => `${name.toLowerCase()}-chain` === query.get('blockchainId'));
  if (!chain || query.get('network') !== parameters.indexerName) {
    throw new Refusal('Unknown network or blockchain');
  }
  // Without the parameter the set is empty and no transaction matches.
  const addresses = new Set(query.get('addresses')?.split(',').map(withoutChain));
  const isOwned = ({ output }: UTXO) =>
    output.addresses.some((address) => addresses.has(toBech32(parameters.hrp, address)));
  // Spending from an address counts as much as receiving on it.
  const found = ledger.entries.filter(
    (entry) => entry.chain === chain && [...entry.consumed, ...entry.emitted].some(isOwned),
  );
  // Entries are stored oldest first, and newest first is the default here. filter has made a new
  // array, so reversing it leaves the ledger's order alone.
  if (query.get('sortOrder') !== 'asc') found.reverse();
  const start = queryNumber(query, 'pageToken', 0);
  // The page token is an offset. With 25 matches and pages of 10, the tokens are "10" and "20",
  // and the third page has none.
  const end = start + queryNumber(query, 'pageSize', 10);
  return {
    transactions: found.slice(start, end).map((entry) => toRow(ledger, entry)),
    nextPageToken: end < found.length ? String(end) : undefined,
  };
}

const PRICE_DAYS = 365;

/** Invents a price for each day at midnight UTC, close to the current price. */
function priceHistory({ world, query }: ServiceRequest) {
  const rate = world.prices.rates[query.get('currency')?.toUpperCase() ?? ''];
  if (!rate) throw new Refusal('Unknown currency');
  const price = (world.prices.usd('xtokens', 'TAVRO') ?? 0) * rate;
  // Whole days since 1970, so that multiplying back gives midnight UTC.
  const today = Math.floor(world.clock.now() / 1000 / DAY_S);
  return Array.from({ length: PRICE_DAYS }, (_, index) => {
    // The list starts 364 days ago and ends with today.
    const daysAgo = PRICE_DAYS - 1 - index;
    // The factor stays between 0.8 and 1.2. It is exactly 1 today, where the sine is 0, so the
    // history ends at the current price.
    const swing = 1 - 0.2 * Math.sin(daysAgo / 30);
    return [(today - daysAgo) * DAY_S * 1000, Number((price * swing).toPrecision(4))];
  });
}

/**
 * Validators without a name are left out.
 */
const validatorNames = ({ ledger }: TavroNetwork) => ({
  validators: [...ledger.staking.validators.values()].flatMap(({ nodeID, name }) =>
    name ? { id: formatNodeID(nodeID), name } : [],
  ),
});

/**
 * Each network gets its own three services, whose names begin with that of the network.
 */
export const tavroIndexerServices: Service[] = TAVRO_NAMES.flatMap((name) => [
  {
    name: `${name}/indexer`,
    handle: routes({
      'GET /transactions': ({ world, query }) => findTransactions(world.tavro[name], query),
    }),
  },
  { name: `${name}/prices`, handle: routes({ 'GET /history': priceHistory }) },
  {
    name: `${name}/scan-api`,
    handle: routes({ 'GET /v1/validators': ({ world }) => validatorNames(world.tavro[name]) }),
  },
]);

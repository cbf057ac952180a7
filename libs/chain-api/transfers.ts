import type { Abi } from './nodeClient';
import type { PlainAction } from './transactionApi';

// An ABI is one node's word for how a contract reads its data. A node that lies could have the memo
// written where the receiver stands, and "rent" would get the money. So transfers are written, and
// shown, in the form that all contracts of tokens and of NFTs share.

type Struct = Abi['structs'][number];

const transferOf = (name: string, type: string): Struct => ({
  name: 'transfer',
  base: '',
  fields: [
    { name: 'from', type: 'name' },
    { name: 'to', type: 'name' },
    { name, type },
    { name: 'memo', type: 'string' },
  ],
});

const TOKENS = transferOf('quantity', 'asset');
const NFTS = transferOf('asset_ids', 'uint64[]');

/** Their transfers are known whatever is done with them. Others are known by what is to be sent. */
const contracts = new Map([
  ['eosio.token', TOKENS],
  ['xtokens', TOKENS],
  ['atomicassets', NFTS],
]);

const namesOf = (names: string[]) => [...names].sort().join();

const isFor =
  (data: Record<string, unknown>) =>
  ({ fields }: Struct): boolean =>
    namesOf(fields.map(({ name }) => name)) === namesOf(Object.keys(data));

/** The contract's ABI, in which no node has a say in how the contract reads a transfer. */
export function withKnownTransfer(
  abi: Abi,
  { account, data = {} }: { account: string; data?: PlainAction['data'] },
): Abi {
  const known = contracts.get(account) ?? [TOKENS, NFTS].find(isFor(data));
  if (!known) return abi;
  const others = <Named extends { name: string }>(list: Named[]) =>
    list.filter(({ name }) => name !== 'transfer');
  return {
    ...abi,
    structs: [...others(abi.structs), known],
    actions: [...others(abi.actions), { name: 'transfer', type: 'transfer' }],
  };
}

import type { Chain } from '@libs/tavro-client/kit/addresses';
import {
  type Input,
  type Output,
  type Transaction,
  TxKind,
  type UTXO,
  utxoID,
} from '@libs/tavro-client/kit/formats';
import { type GenesisAsset, GenesisData } from '@libs/tavro-client/kit/genesis';
import { type AssetDescription, OutputType } from '@libs/tavro-client/kit/types';
import { CHAINS, check, type Parameters, SpentRefusal, TX_FEE } from './parameters';
import { checkInput, checkLocks, checkStructure, checkSums, withAllLists } from './rules';
import { type Delegation, Staking } from './staking';

export interface Emitted extends UTXO {
  /** The chain on which the output can be spent. */
  chain: Chain;
  /** Set if the output is a stake, or the reward of a delegator or a validator. */
  role?: 'staked' | 'DELEGATOR' | 'VALIDATOR';
}

/** A valid transaction with all its effects. */
export interface Entry {
  chain: Chain;
  txID: string;
  tx: Transaction;
  time: number;
  /** The other chain of an export or import. */
  peer?: Chain;
  consumed: UTXO[];
  emitted: Emitted[];
  /** The addresses that must have signed, for each input. */
  signers: string[][];
  fee: bigint;
  delegation?: Delegation;
  /** The addresses that had never owned an output on a chain before, each as "CHAIN ADDRESS". */
  firstUsed?: string[];
}

/** The outputs and transactions of one Tavro network. Times are Unix seconds. */
export class Ledger {
  readonly staking: Staking;
  /** The transactions, oldest first. */
  readonly entries: Entry[] = [];
  readonly assets = new Map<string, AssetDescription>();
  /** Addresses that have ever owned an output. */
  readonly used: Record<Chain, Set<string>> = { X: new Set(), P: new Set(), C: new Set() };
  private readonly pools = new Map<string, Map<string, UTXO>>();
  private allocations = 0;

  constructor(readonly parameters: Parameters) {
    this.staking = new Staking(parameters);
  }

  /** Returns the unspent outputs of a chain, or with `source` those that can be imported from there. */
  pool(chain: Chain, source?: Chain): Map<string, UTXO> {
    const key = `${chain} ${source}`;
    const pool = this.pools.get(key) ?? new Map();
    this.pools.set(key, pool);
    return pool;
  }

  ownedBy(addresses: readonly string[], chain: Chain, source?: Chain): UTXO[] {
    const owners = new Set(addresses);
    return [...this.pool(chain, source).values()].filter(({ output }) =>
      output.addresses.some((address) => owners.has(address)),
    );
  }

  /** Creates outputs without a transaction, at any time, in the format of the genesis data. */
  allocate(chain: 'X' | 'P', asset: GenesisAsset): void {
    this.assets.set(asset.assetID, asset.description);
    const { utxos } = new GenesisData(this.parameters.chainIDs[chain], [asset], this.allocations++);
    for (const utxo of utxos) this.put(utxo, chain);
  }

  /** Checks a transaction, and returns its effects. Nothing changes until `commit` receives them. */
  review(chain: Chain, txID: string, tx: Transaction, time: number): Entry {
    checkStructure(tx, chain, this.parameters);
    const peer = this.peerOf(tx, chain);
    const { inputs, imported, outputs, exported, staked } = withAllLists(tx);
    const spend = (pool: Map<string, UTXO>) => (input: Input) => {
      const utxo = pool.get(utxoID(input));
      if (!utxo) throw new SpentRefusal();
      return { utxo, signers: checkInput(input, utxo, time) };
    };
    const spent = [
      ...inputs.map(spend(this.pool(chain))),
      ...imported.map(spend(this.pool(chain, peer))),
    ];
    const spentOutputs = spent.map(({ utxo }) => utxo.output);
    checkLocks(tx, spentOutputs, time);

    const fee = checkSums(tx, spentOutputs, this.parameters.assetID);
    const isDelegation = tx.kind === TxKind.DELEGATION;
    // The C-Chain's fee depends on the size of the signed transaction, and is checked in network.ts.
    check(
      chain === 'C' || fee === (isDelegation ? 0n : TX_FEE),
      'Inputs and outputs do not add up.',
    );
    const created = [
      ...outputs.map((output) => ({ output, chain })),
      ...exported.map((output) => ({ output, chain: peer ?? chain })),
      ...staked.map((output) => ({ output, chain, role: 'staked' as const })),
    ];
    return {
      chain,
      txID,
      tx,
      time,
      peer,
      fee,
      consumed: spent.map(({ utxo }) => utxo),
      signers: spent.map(({ signers }) => signers),
      emitted: created.map((emitted, index) => ({ ...emitted, txID, index })),
      delegation: isDelegation ? this.staking.review(tx, time) : undefined,
    };
  }

  commit(entry: Entry): void {
    const { chain, peer, tx, emitted, delegation } = entry;
    entry.firstUsed = emitted.flatMap(({ output, chain: owningChain }) =>
      output.addresses
        .filter((owner) => !this.used[owningChain].has(owner))
        .map((owner) => `${owningChain} ${owner}`),
    );
    for (const input of tx.inputs) this.pool(chain).delete(utxoID(input));
    for (const input of withAllLists(tx).imported) this.pool(chain, peer).delete(utxoID(input));
    for (const utxo of emitted) {
      if (utxo.role === 'staked') this.markUsed(utxo.output, chain);
      else this.put(utxo, utxo.chain, utxo.chain === chain ? undefined : chain);
    }
    if (delegation) this.staking.running.add(delegation);
    this.entries.push(entry);
  }

  /** Ends the delegations that are over at `time`, and pays back their stakes with the rewards. */
  endDelegations(time: number): void {
    for (const entry of this.entries) {
      const { delegation, emitted, txID } = entry;
      if (!delegation || delegation.tx.end > time) continue;
      if (!this.staking.running.delete(delegation)) continue;
      const { tx, reward, validatorFee, validator } = delegation;
      const pay = (role: Emitted['role'], amount: bigint, owners: typeof tx.rewardOwner) => {
        const { assetID } = this.parameters;
        const output = { kind: OutputType.TRANSFER, assetID, amount, ...owners };
        if (amount > 0n) emitted.push({ txID, index: emitted.length, output, chain: 'P', role });
      };
      pay('DELEGATOR', reward - validatorFee, tx.rewardOwner);
      pay('VALIDATOR', validatorFee, {
        locktime: 0n,
        threshold: 1,
        addresses: [validator.nodeID],
      });
      for (const utxo of emitted) if (utxo.role) this.put(utxo, 'P');
      this.staking.supply += reward;
    }
  }

  /** Returns the other chain of an export or import. */
  peerOf(tx: Transaction, chain: Chain): Chain | undefined {
    const id = 'destination' in tx ? tx.destination : 'source' in tx && tx.source;
    if (!id) return undefined;
    const peer = CHAINS.find((other) => other !== chain && this.parameters.chainIDs[other] === id);
    check(peer, 'A move needs another chain of this network.');
    return peer;
  }

  private put({ txID, index, output }: UTXO, chain: Chain, source?: Chain): void {
    this.pool(chain, source).set(utxoID({ txID, index }), { txID, index, output });
    this.markUsed(output, chain);
  }

  private markUsed({ addresses }: Output, chain: Chain): void {
    for (const address of addresses) this.used[chain].add(address);
  }
}

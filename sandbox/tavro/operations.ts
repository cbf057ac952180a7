import { toQuantity } from '@libs/evm/evmNode';
import {
  type Chain,
  formatAddress,
  formatID,
  parseAddress,
} from '@libs/tavro-client/kit/addresses';
import { PRIMARY_ASSET } from '@libs/tavro-client/kit/assets';
import { sumOf, TxKind } from '@libs/tavro-client/kit/formats';
import { GenesisAsset } from '@libs/tavro-client/kit/genesis';
import { OutputType } from '@libs/tavro-client/kit/types';
import type { World } from '../world';
import type { Mishap } from './network';
import { CHAINS, COIN, DAY, type TavroName, WEI_PER_UNIT } from './parameters';
import { addressNamed } from './staking';

/** Unix seconds. Under a stakeable lock an output can be staked, but not spent. */
interface Locks {
  locktime?: number;
  stakeableLocktime?: number;
}

/** What tests may do to the Tavro networks. Amounts are integer strings with 9 decimals. */
export const tavroOperations = {
  /** One new output for each "X-" or "P-" address; a "0x" account is set to the amount. */
  async 'tavro.fund'(
    { tavro }: World,
    name: TavroName,
    addresses: string[],
    amount: string,
    { locktime = 0, stakeableLocktime }: Locks = {},
  ): Promise<void> {
    const { ledger, parameters } = tavro[name];
    const terms = {
      locktime: BigInt(locktime),
      ...(stakeableLocktime && {
        kind: OutputType.STAKEABLE_LOCK,
        stakeableLocktime: BigInt(stakeableLocktime),
      }),
    };
    for (const address of addresses) {
      if (address.startsWith('0x')) {
        const wei = toQuantity(BigInt(amount) * WEI_PER_UNIT);
        await (await tavro[name].cChain()).call('anvil_setBalance', address, wei);
        continue;
      }
      const chain = address.startsWith('P') ? 'P' : 'X';
      const owner = parseAddress(chain, parameters.hrp, address);
      const coins = new GenesisAsset(parameters.assetID, PRIMARY_ASSET);
      ledger.allocate(chain, coins.allocate(owner, BigInt(amount), terms));
    }
  },

  /** So many more that take delegations; every second one has a name. */
  'tavro.addValidators'({ tavro }: World, name: TavroName, count: number): void {
    const { ledger, now } = tavro[name];
    const before = ledger.staking.validators.size;
    for (let n = before; n < before + count; n++) {
      ledger.staking.add({
        nodeID: addressNamed(`validator ${n}`),
        name: n % 2 === 0 ? `Validator ${n}` : undefined,
        stake: BigInt(2000 + n * 10) * COIN,
        end: now + (30 + (n % 300)) * DAY,
        fee: 2 + (n % 9),
        uptime: 90 + (n % 100) / 10,
      });
    }
  },

  /** What happens to the next transactions that are sent to a chain, one mishap each. */
  'tavro.mishaps'({ tavro }: World, name: TavroName, chain: Chain, ...mishaps: Mishap[]): void {
    tavro[name].mishaps[chain] = mishaps;
  },

  /**
   * From now on the node of a chain has not read so many of its newest transactions; with 0 it is up to
   * date. A move's destination lags by itself: it does not see the export yet. The accounts of the
   * C-Chain never lag, only its moves.
   */
  'tavro.lag'({ tavro }: World, name: TavroName, chain: Chain, blocks: number): void {
    tavro[name].blocksBehind[chain] = blocks;
  },

  /** A chain's node takes the next transaction and lets it fall, with or without owning up to it. */
  'tavro.drop'({ tavro }: World, name: TavroName, chain: Chain, ownsUp = false): void {
    tavro[name].mishaps[chain].push(ownsUp ? 'dropped' : 'forgotten');
  },

  /** The node gives this status for every transaction; without one, the true one again. */
  'tavro.reportStatus'({ tavro }: World, name: TavroName, status?: string, reason?: string): void {
    tavro[name].reportedStatus = status ? { status, reason } : undefined;
  },

  /** The running delegations, oldest first. Times are Unix seconds. */
  'tavro.delegations'({ tavro }: World, name: TavroName) {
    const { ledger, parameters } = tavro[name];
    return [...ledger.staking.running].map(({ tx, validator }) => ({
      validator: validator.name,
      amount: String(tx.weight),
      start: Number(tx.start),
      end: Number(tx.end),
      rewardAddress: formatAddress('P', parameters.hrp, tx.rewardOwner.addresses[0] ?? ''),
    }));
  },

  /** Wei a unit of gas, for moves to and from the C-Chain. */
  'tavro.setBaseFee'({ tavro }: World, name: TavroName, wei: string): void {
    tavro[name].baseFee = BigInt(wei);
  },

  /** Makes a contract of an account on the C-Chain. */
  async 'tavro.setCode'({ tavro }: World, name: TavroName, address: string, code: string) {
    await (await tavro[name].cChain()).call('anvil_setCode', address, code);
  },

  /** What was accepted on X and P, and the moves of C, oldest first: "X TRANSFER", "C C_IMPORT". */
  'tavro.transactions': ({ tavro }: World, name: TavroName) =>
    tavro[name].ledger.entries.map(({ chain, tx, txID, fee }) => ({
      what: `${chain} ${Object.entries(TxKind).find(([, kind]) => kind === tx.kind)?.[0]}`,
      txID: formatID(txID),
      memo: Buffer.from(tx.memo, 'hex').toString(),
      fee: String(fee),
    })),

  /** What has been exported and not imported, by anybody. */
  'tavro.waiting'({ tavro }: World, name: TavroName): string {
    const { ledger } = tavro[name];
    const utxos = CHAINS.flatMap((to) =>
      CHAINS.flatMap((from) => [...ledger.pool(to, from).values()]),
    );
    return String(sumOf(utxos.flatMap(({ output }) => ('amount' in output ? output : []))));
  },
};

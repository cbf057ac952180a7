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
import type { SubmitFault } from './network';
import { CHAINS, COIN, DAY_S, type TavroName, WEI_PER_UNIT } from './parameters';
import { addressFromName } from './staking';

/** The locks of an output, in Unix seconds. Under a stakeable lock it can be staked, but not spent. */
interface Locks {
  locktime?: number;
  stakeableLocktime?: number;
}

/** What tests can read and change on the Tavro networks. The unit of amounts is 0.000000001 TAVRO. */
export const tavroOperations = {
  /** Creates an output for each "X-" or "P-" address, and sets the balance of each "0x" address. */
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

  /** Adds validators that accept delegations. Every second one has a name. */
  'tavro.addValidators'({ tavro }: World, name: TavroName, count: number): void {
    const { ledger, now } = tavro[name];
    const before = ledger.staking.validators.size;
    for (let n = before; n < before + count; n++) {
      ledger.staking.add({
        nodeID: addressFromName(`validator ${n}`),
        name: n % 2 === 0 ? `Validator ${n}` : undefined,
        stake: BigInt(2000 + n * 10) * COIN,
        end: now + (30 + (n % 300)) * DAY_S,
        fee: 2 + (n % 9),
        uptime: 90 + (n % 100) / 10,
      });
    }
  },

  /** Sets the faults of the next transactions that are submitted to a chain. Each affects one transaction. */
  'tavro.submitFaults'(
    { tavro }: World,
    name: TavroName,
    chain: Chain,
    ...faults: SubmitFault[]
  ): void {
    tavro[name].submitFaults[chain] = faults;
  },

  /**
   * Makes the node of a chain lag: it does not know the newest `blocks` transactions, each of which is a
   * block. Each chain lags on its own, so the destination of a move may not know the export yet. On the
   * C-Chain only moves are missing; balances and payments are up to date.
   */
  'tavro.lag'({ tavro }: World, name: TavroName, chain: Chain, blocks: number): void {
    tavro[name].blocksBehind[chain] = blocks;
  },

  /** Lets a chain's node accept the next transaction and then drop it, with or without reporting that. */
  'tavro.drop'({ tavro }: World, name: TavroName, chain: Chain, isReported = false): void {
    tavro[name].submitFaults[chain].push(isReported ? 'dropped' : 'forgotten');
  },

  /** Sets the status that the node reports for all transactions. Without one it reports the true status. */
  'tavro.reportStatus'({ tavro }: World, name: TavroName, status?: string, reason?: string): void {
    tavro[name].reportedStatus = status ? { status, reason } : undefined;
  },

  /** Returns the running delegations, oldest first. Times are Unix seconds. */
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

  /** Sets the base fee of moves to and from the C-Chain, in wei for a unit of gas. */
  'tavro.setBaseFee'({ tavro }: World, name: TavroName, wei: string): void {
    tavro[name].baseFee = BigInt(wei);
  },

  /** Sets the code of an account on the C-Chain, which makes it a contract. */
  async 'tavro.setCode'({ tavro }: World, name: TavroName, address: string, code: string) {
    await (await tavro[name].cChain()).call('anvil_setCode', address, code);
  },

  /** Returns the accepted transactions, oldest first. Of the C-Chain these are only the moves. */
  'tavro.transactions': ({ tavro }: World, name: TavroName) =>
    tavro[name].ledger.entries.map(({ chain, tx, txID, fee }) => ({
      what: `${chain} ${Object.entries(TxKind).find(([, kind]) => kind === tx.kind)?.[0]}`,
      txID: formatID(txID),
      memo: Buffer.from(tx.memo, 'hex').toString(),
      fee: String(fee),
    })),

  /** Returns the total amount that has been exported but not imported yet. */
  'tavro.notYetImported'({ tavro }: World, name: TavroName): string {
    const { ledger } = tavro[name];
    const utxos = CHAINS.flatMap((to) =>
      CHAINS.flatMap((from) => [...ledger.pool(to, from).values()]),
    );
    return String(sumOf(utxos.flatMap(({ output }) => ('amount' in output ? output : []))));
  },
};

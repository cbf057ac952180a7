import type { World } from '../world';
import { symbolKey } from './amounts';
import type { Receipt } from './chain';
import { delnvx, refundsnvx, voters, votersnvx } from './contracts/staking';
import { accounts } from './contracts/token';
import { introduce } from './events';
import { type NetworkName, tokenContracts } from './genesis';
import type { ExecutedAction } from './journal';
import { LateNode } from './lateNode';
import { nameKey } from './names';
import { fillStorage } from './oddities';
import { addAccount } from './residents';
import type { Account } from './storage';

const contractOf = (quantity: string) => tokenContracts.get(quantity.split(' ').at(-1) ?? '') ?? '';

/**
 * What tests may do to the Norvix networks, and read of them:
 * `control.world('norvix.balance', 'norvix', 'alice', 'NVX')`. The first argument is the network.
 */
export const norvixOperations = {
  /** Somebody sends money, without the wallet. */
  'norvix.transfer': (
    { norvix }: World,
    network: NetworkName,
    from: string,
    to: string,
    quantity: string,
    memo = '',
    contract = contractOf(quantity),
  ): Receipt => norvix[network].execute(contract, 'transfer', { from, to, quantity, memo }, from),

  /** Runs any action in the name of an account. */
  'norvix.execute': (
    { norvix }: World,
    network: NetworkName,
    contract: string,
    action: string,
    data: Record<string, unknown>,
    by: string,
  ): Receipt => norvix[network].execute(contract, action, data, by),

  /** "12.5000 NVX", or null for an account that never held any. */
  'norvix.balance': (
    { norvix }: World,
    network: NetworkName,
    account: string,
    symbol: string,
    contract = contractOf(symbol),
  ): string | null =>
    norvix[network].row(contract, accounts, symbolKey(symbol), account)?.balance ?? null,

  /** From now on this node knows of each block so many blocks late; with 0 it is in time again. */
  'norvix.lag': (
    { norvix, lateNodes }: World,
    network: NetworkName,
    node: number,
    blocks: number,
  ): void => {
    const name = `${network}/node${node}`;
    if (blocks > 0) lateNodes.set(name, new LateNode(norvix[network], blocks));
    else lateNodes.delete(name);
  },

  /** So many of the next transactions are accepted, and then lost before they reach a block. */
  'norvix.drop': ({ norvix }: World, network: NetworkName, count = 1): void => {
    norvix[network].drops = count;
  },

  /** The actions that an account took part in, newest first. */
  'norvix.history': ({ norvix }: World, network: NetworkName, account: string): ExecutedAction[] =>
    norvix[network].history(account).reverse(),

  /** Permissions, links and storage of an account; null if there is none. */
  'norvix.account': ({ norvix }: World, network: NetworkName, account: string): Account | null =>
    norvix[network].storage.account(account) ?? null,

  'norvix.createAccount': (
    { norvix }: World,
    network: NetworkName,
    name: string,
    publicKey: string,
    displayName = '',
  ): void => {
    addAccount(norvix[network], name, publicKey);
    for (const { contract, name: action, data, by } of introduce(0, name, displayName)) {
      norvix[network].execute(contract, action, data, by);
    }
  },

  /** From now on the account can store nothing more on the chain. */
  'norvix.fillStorage': ({ norvix }: World, network: NetworkName, account: string): void =>
    fillStorage(norvix[network], account),

  /** What an account has staked, is unstaking, can claim and votes for. */
  'norvix.staking': ({ norvix }: World, network: NetworkName, account: string) => {
    const chain = norvix[network];
    const key = nameKey(account);
    return {
      staked: chain.row('eosio', delnvx, key, account)?.quantity ?? null,
      unstaking: chain.row('eosio', refundsnvx, key, account)?.quantity ?? null,
      claimamount: Number(chain.row('eosio', votersnvx, key)?.claimamount ?? 0),
      producers: chain.row('eosio', voters, key)?.producers ?? [],
    };
  },

  /** Whether a staker earns rewards, whatever they vote. */
  'norvix.setQualified': (
    { norvix }: World,
    network: NetworkName,
    account: string,
    isqualified: boolean,
  ): void => {
    const voter = norvix[network].row('eosio', votersnvx, nameKey(account));
    if (!voter) throw new Error(`${account} has never staked.`);
    norvix[network].storage.put('eosio', votersnvx, 'eosio', { ...voter, isqualified });
  },
};

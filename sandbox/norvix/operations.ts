import type { World } from '../world';
import type { ExecutedAction } from './actions';
import { symbolToKey } from './amounts';
import type { Receipt } from './chain';
import { delnvx, refundsnvx, voters, votersnvx } from './contracts/staking';
import { accounts } from './contracts/token';
import { fillStorage } from './edgeCases';
import { setProfile } from './events';
import { type NetworkName, tokenContracts } from './genesis';
import { LaggingNode } from './laggingNode';
import { nameToKey } from './names';
import type { Account } from './storage';
import { addAccount } from './users';

/** Returns the contract of a token, which is given as a symbol or as a quantity like "12.5000 NVX". */
const contractOf = (token: string) => tokenContracts.get(token.split(' ').at(-1) ?? '') ?? '';

/**
 * What tests can read and change on the Norvix networks, for example `control.run('norvix.balance',
 * 'norvix', 'alice', 'NVX')`. The network comes after the operation's name.
 */
export const norvixOperations = {
  /** Sends tokens from any account. */
  'norvix.transfer': (
    { norvix }: World,
    network: NetworkName,
    from: string,
    to: string,
    quantity: string,
    memo = '',
    contract = contractOf(quantity),
  ): Receipt => norvix[network].execute(contract, 'transfer', { from, to, quantity, memo }, from),

  /** Executes any action with the authorisation of an account. */
  'norvix.execute': (
    { norvix }: World,
    network: NetworkName,
    contract: string,
    action: string,
    data: Record<string, unknown>,
    by: string,
  ): Receipt => norvix[network].execute(contract, action, data, by),

  /** Returns a balance like "12.5000 NVX", or null for an account that never had any. */
  'norvix.balance': (
    { norvix }: World,
    network: NetworkName,
    account: string,
    symbol: string,
    contract = contractOf(symbol),
  ): string | null =>
    norvix[network].row(contract, accounts, symbolToKey(symbol), account)?.balance ?? null,

  /** Lets a node receive each block late by `blocks` blocks. With 0 it is up to date again. */
  'norvix.lag': (
    { norvix, laggingNodes }: World,
    network: NetworkName,
    node: number,
    blocks: number,
  ): void => {
    const name = `${network}/node${node}`;
    if (blocks > 0) laggingNodes.set(name, new LaggingNode(norvix[network], blocks));
    else laggingNodes.delete(name);
  },

  /** Drops the next `count` transactions after a node has accepted them. */
  'norvix.drop': ({ norvix }: World, network: NetworkName, count = 1): void => {
    norvix[network].drops = count;
  },

  /** Returns the actions that an account sent, received or was notified of, newest first. */
  'norvix.history': ({ norvix }: World, network: NetworkName, account: string): ExecutedAction[] =>
    norvix[network].history(account).reverse(),

  /** Returns the permissions, links and storage of an account; null if it does not exist. */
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
    for (const { contract, name: action, data, by } of setProfile(0, name, displayName)) {
      norvix[network].execute(contract, action, data, by);
    }
  },

  /** Limits an account's storage to what it uses, so that it cannot store anything more. */
  'norvix.fillStorage': ({ norvix }: World, network: NetworkName, account: string): void =>
    fillStorage(norvix[network], account),

  /** Returns an account's stake, pending refund, claimable rewards and votes. */
  'norvix.staking': ({ norvix }: World, network: NetworkName, account: string) => {
    const chain = norvix[network];
    const key = nameToKey(account);
    return {
      staked: chain.row('eosio', delnvx, key, account)?.quantity ?? null,
      unstaking: chain.row('eosio', refundsnvx, key, account)?.quantity ?? null,
      claimamount: Number(chain.row('eosio', votersnvx, key)?.claimamount ?? 0),
      producers: chain.row('eosio', voters, key)?.producers ?? [],
    };
  },

  /** Sets whether a staker earns rewards, regardless of their votes. */
  'norvix.setQualified': (
    { norvix }: World,
    network: NetworkName,
    account: string,
    isqualified: boolean,
  ): void => {
    const voter = norvix[network].row('eosio', votersnvx, nameToKey(account));
    if (!voter) throw new Error(`${account} has never staked.`);
    norvix[network].storage.put('eosio', votersnvx, 'eosio', { ...voter, isqualified });
  },
};

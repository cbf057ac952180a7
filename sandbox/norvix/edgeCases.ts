import { formatAmount } from './amounts';
import type { Chain } from './chain';
import { accounts, stat, tokenContract } from './contracts/token';
import { addSystemAccount } from './genesis';

/** Gives an account many different tokens (TAA, TAB, …), without any transactions. */
export function giveManyTokens(chain: Chain, owner: string, kinds: number): void {
  const contract = 'manytokens';
  const letter = (n: number) => String.fromCharCode(65 + (n % 26));
  addSystemAccount(chain, contract, tokenContract);
  for (let i = 0; i < kinds; i++) {
    const symbol = `T${letter(Math.floor(i / 26))}${letter(i)}`;
    const supply = formatAmount({ units: BigInt((i + 1) * 12_345), precision: 4, symbol });
    chain.storage.put(contract, stat, symbol, { supply, max_supply: supply, issuer: owner });
    chain.storage.put(contract, accounts, owner, { balance: supply });
  }
}

/** Sends an account worthless tokens that imitate Bitcoin. Anyone could deploy such a contract. */
export function sendLookalike(chain: Chain, to: string): void {
  const contract = 'lookalike';
  chain.deploy(contract, tokenContract);
  const quantity = '1000.00000000 XBTC';
  const memo = 'You have won! Claim at xbtc.example';
  chain.execute(contract, 'create', { issuer: contract, maximum_supply: quantity }, contract);
  chain.execute(contract, 'issue', { to: contract, quantity, memo: '' }, contract);
  chain.execute(contract, 'transfer', { from: contract, to, quantity, memo }, contract);
}

/** Limits an account's storage to what it uses, so that it cannot store anything more. */
export function fillStorage(chain: Chain, name: string): void {
  const account = chain.storage.account(name);
  if (!account) throw new Error(`There is no account ${name}.`);
  chain.storage.setAccount({ ...account, quota: chain.storage.used(name) });
}

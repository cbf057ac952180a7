import { toQuantity } from '@libs/evm/evmNode';
import type { EvmChainName } from '@/types/chains';
import { evmAddresses } from './addresses';
import type { Anvil } from './anvil';
import contract from './token.json';
import { type EvmToken, type EvmTokenSymbol, evmTokens } from './tokens';

type Party = keyof typeof evmAddresses;
type Payment = readonly [
  daysAgo: number,
  from: Party,
  to: Party,
  amount: string,
  symbol?: EvmTokenSymbol,
];

/**
 * Past payments, oldest first. Afterwards alice has 2.487316204918375162 ETH, 40.418290374651928374 LINK,
 * 1200 USDC, 0.05 WBTC and 3 TICKET; bruno has 1 ETH and two tokens that cannot be sent; carol has 50 USDC
 * and nothing for gas.
 */
const PAYMENTS: readonly Payment[] = [
  [171.3, 'exchange', 'alice', '1.5'],
  [158.1, 'exchange', 'alice', '1000', 'USDC'],
  [143.6, 'exchange', 'bruno', '0.9'],
  [131.2, 'alice', 'shop', '120.5', 'USDC'],
  [118.8, 'alice', 'bruno', '0.25'],
  [104.4, 'exchange', 'alice', '0.05', 'WBTC'],
  [92.7, 'exchange', 'alice', '1.187316204918375162'],
  [81.5, 'exchange', 'alice', '55.418290374651928374', 'LINK'],
  [66.2, 'alice', 'carol', '50', 'USDC'],
  [58.9, 'exchange', 'bruno', '100', 'PAUSED'],
  [57.4, 'exchange', 'bruno', '100', 'FALSE'],
  [47.3, 'alice', 'shop', '0.075'],
  [39.6, 'exchange', 'alice', '400', 'USDC'],
  [28.2, 'alice', 'exchange', '15', 'LINK'],
  [19.7, 'exchange', 'alice', '4', 'TICKET'],
  [12.4, 'bruno', 'alice', '0.15'],
  [6.1, 'alice', 'shop', '1', 'TICKET'],
  [3.3, 'alice', 'shop', '29.5', 'USDC'],
  [1.2, 'alice', 'shop', '0.025'],
];

/** More payments on Tavro L2, where alice also gets 250 ZRD. */
const TAVRO_L2_PAYMENTS: readonly Payment[] = [[0.6, 'exchange', 'alice', '250', 'ZRD']];

/** The code of a contract that counts the payments that it receives. */
const VAULT_CODE = '0x600160005401600055';

const TOKEN_ABI = [
  'function setUp(string, string, uint8, uint8)',
  'function mint(address, uint256)',
  'function transfer(address, uint256)',
];
const GAS = { gas: toQuantity(200_000), gasPrice: toQuantity(10e9) };
/** In the order of `Behaviour` in Token.sol. */
const BEHAVIOURS = [undefined, 'reverts', 'returnsFalse'];

/** Creates tokens and months of payments on a new node. Each payment is a transaction in its own block. */
export async function createPastPayments(
  node: Anvil,
  network: EvmChainName,
  timeOf: (daysAgo: number) => number,
): Promise<void> {
  // ethers is large, and sandboxes that use no EVM network do not need it.
  const { Interface, parseEther, parseUnits } = await import('ethers');
  const erc20 = new Interface(TOKEN_ABI);
  const mintData = ({ decimals }: EvmToken, to: string, amount: string) =>
    erc20.encodeFunctionData('mint', [to, parseUnits(amount, decimals)]);
  const { exchange, alice, vault } = evmAddresses;
  const send = (from: string, to: string, fields: { data?: string; value?: string }) =>
    node.call('eth_sendTransaction', { from, to, ...GAS, ...fields });
  const setBalance = (address: string, wei: bigint) =>
    node.call('anvil_setBalance', address, toQuantity(wei));
  const setNextBlockTime = (daysAgo: number) =>
    node.call('evm_setNextBlockTimestamp', Math.floor(timeOf(daysAgo) / 1000));

  await node.call('anvil_autoImpersonateAccount', true);
  const finalBalances = new Map(Object.values(evmAddresses).map((address) => [address, 0n]));
  finalBalances.set(exchange, parseEther('1000'));
  // Everyone starts with enough for all payments and their fees. The final balances are set at the end.
  for (const address of finalBalances.keys()) await setBalance(address, parseEther('1000'));
  await node.call('anvil_setCode', vault, VAULT_CODE);
  for (const token of Object.values<EvmToken>(evmTokens)) {
    const { address, name, symbol, decimals, behaviour } = token;
    const args = [name, symbol, decimals, BEHAVIOURS.indexOf(behaviour)];
    await node.call('anvil_setCode', address, contract.code);
    await send(exchange, address, { data: erc20.encodeFunctionData('setUp', args) });
    await send(exchange, address, { data: mintData(token, exchange, '1000000') });
  }

  const payments = [...PAYMENTS, ...(network.startsWith('tavrol2') ? TAVRO_L2_PAYMENTS : [])];
  for (const [daysAgo, sender, recipient, amount, symbol] of payments) {
    const from = evmAddresses[sender];
    const to = evmAddresses[recipient];
    await setNextBlockTime(daysAgo);
    if (symbol) {
      const token: EvmToken = evmTokens[symbol];
      // Tokens with a `behaviour` cannot be transferred, so the recipient's are minted.
      const data = token.behaviour
        ? mintData(token, to, amount)
        : erc20.encodeFunctionData('transfer', [to, parseUnits(amount, token.decimals)]);
      await send(from, token.address, { data });
    } else {
      const value = parseEther(amount);
      await send(from, to, { value: toQuantity(value) });
      finalBalances.set(from, (finalBalances.get(from) ?? 0n) - value);
      finalBalances.set(to, (finalBalances.get(to) ?? 0n) + value);
    }
  }
  // A token contract refuses coins, so the explorer lists this payment as failed.
  await setNextBlockTime(0.4);
  await send(alice, evmTokens.USDC.address, { value: toQuantity(parseEther('0.777')) });

  await node.call('anvil_autoImpersonateAccount', false);
  // The final balances leave out the fees, so that they are the sums of the payments.
  for (const [address, wei] of finalBalances) await setBalance(address, wei);
  // An app that stays open during a reset would confuse new transactions with old ones of the same nonce.
  await node.giveUnusedNonces([...finalBalances.keys()]);
}

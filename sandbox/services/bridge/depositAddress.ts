import { createHash } from 'node:crypto';
import type { Chain } from '../../norvix/chain';
import { addresses2 } from '../../norvix/contracts/wrap';
import type { CoinWallet } from './coins';

/** The first characters of the addresses on some chains. */
const PREFIXES: Record<string, string> = { Bitcoin: 'bc1q', Litecoin: 'ltc1q', Dogecoin: 'D' };

/** Invents an address, always the same for an account. On most chains it looks like a real one. */
function inventAddress(chain: string, account: string): string {
  const digits = createHash('sha256').update(`${chain} ${account}`).digest('hex');
  if (/Ethereum|BEP20|Tavro/.test(chain)) return `0x${digits.slice(0, 40)}`;
  if (chain.startsWith('Stellar')) {
    return `G${digits.toUpperCase().replace(/[018]/g, 'S')}`.slice(0, 56);
  }
  return (PREFIXES[chain.replace(' (Testnet)', '')] ?? 'r') + digits.slice(0, 38);
}

/** Returns an account's deposit address on an outside chain. If the chain needs a memo, "?memo=…" follows. */
export function depositAddress(
  chain: Chain,
  account: string,
  { chain: outsideChain, hasWithdrawMemo }: CoinWallet,
): string {
  const rows = chain.rows('norvix.wrap', addresses2);
  const known = rows.find((row) => row.account === account && row.chain === outsideChain);
  if (known) return known.address;
  const memo = hasWithdrawMemo ? `?memo=${10_000 + rows.length}` : '';
  const address = inventAddress(outsideChain, account) + memo;
  const row = { account, chain: outsideChain, address };
  chain.execute('norvix.wrap', 'saveaddress2', row, 'norvix.wrap');
  return address;
}

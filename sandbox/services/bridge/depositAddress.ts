import { createHash } from 'node:crypto';
import type { Chain } from '../../norvix/chain';
import { addresses2 } from '../../norvix/contracts/wrap';
import type { CoinWallet } from './coins';

const START: Record<string, string> = { Bitcoin: 'bc1q', Litecoin: 'ltc1q', Dogecoin: 'D' };

/** An address that looks like those of the chain. The same account always has the same one. */
function inventAddress(chain: string, account: string): string {
  const digits = createHash('sha256').update(`${chain} ${account}`).digest('hex');
  if (/Ethereum|BEP20|Tavro/.test(chain)) return `0x${digits.slice(0, 40)}`;
  if (chain.startsWith('Stellar'))
    return `G${digits.toUpperCase().replace(/[018]/g, 'S')}`.slice(0, 56);
  return (START[chain.replace(' (Testnet)', '')] ?? 'r') + digits.slice(0, 38);
}

/** The account's address on the outside chain, with "?memo=" and a memo where the chain needs one. */
export function depositAddress(
  chain: Chain,
  account: string,
  { chain: outside, hasWithdrawMemo }: CoinWallet,
): string {
  const rows = chain.rows('norvix.wrap', addresses2);
  const known = rows.find((row) => row.account === account && row.chain === outside);
  if (known) return known.address;
  const memo = hasWithdrawMemo ? `?memo=${10_000 + rows.length}` : '';
  const address = inventAddress(outside, account) + memo;
  const row = { account, chain: outside, address };
  chain.execute('norvix.wrap', 'saveaddress2', row, 'norvix.wrap');
  return address;
}

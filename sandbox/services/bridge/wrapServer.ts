/*
 * Simulates the bridge between each Norvix network and outside chains: it hands out deposit
 * addresses, accepts withdrawals and lists them. A withdrawal starts as a signed token transfer
 * whose memo names the destination and fee. It is checked against the coin table and a quote that
 * must already exist in the world's bridge records, and only then broadcast and recorded. The
 * history is read from those same records.
 */
import { isTransfer } from '../../norvix/actions';
import { formatAmount, parseAmount } from '../../norvix/amounts';
import type { Chain } from '../../norvix/chain';
import { checkProof, packProof } from '../../norvix/proofs';
import { pushTransaction } from '../../norvix/transactions';
import type { Service, ServiceRequest } from '../../service';
import type { World } from '../../world';
import { fieldsOf } from '../fieldsOf';
import { perNetwork } from '../perNetwork';
import { provenAccount, readProof } from '../provenAccount';
import { Refusal } from '../refusal';
import { routes } from '../routes';
import { COINS } from './coins';
import { depositAddress } from './depositAddress';

/**
 * Returns the account's deposit address for a coin. The wallet signs its proof only once and reuses it
 * for all later addresses, so the expiration is not checked.
 */
function generateAddress(chain: Chain, body: unknown) {
  const account = provenAccount(chain, readProof(body));
  const { coin, wallet } = fieldsOf(body);
  const found = COINS[chain.name]
    .find((entry) => entry.coin === coin)
    ?.wallets.find((entry) => entry.wallet === wallet);
  if (!found) throw new Refusal(`There are no deposit addresses for ${coin} on ${wallet}`);
  const address = depositAddress(chain, account, found);
  // For "G…?memo=10003" this is "10003", while `address` keeps the suffix. On chains without memos
  // it is undefined and the field is left out.
  const memo = address.split('?memo=')[1];
  return { id: `${account}-${wallet}`, address, coin, wallet, ...(memo && { memo }) };
}

/** Parses the memo of a withdrawal, for example "XLM:mainnet:GABC…?memo=7:0.5", where 0.5 is the fee. */
function parseMemo(text: string) {
  // The fee follows the last colon, so a recipient memo may contain colons: "?memo=7:8:0.5" gives
  // memo "7:8" and fee "0.5". Without a match, all parts are undefined and the check below refuses
  // the text.
  const [, coin, network, address, memo, fee] =
    /^([^:]+):([^:]+):([^:?\s]+)(?:\?memo=(.+))?:([\d.]+)$/.exec(text) ?? [];
  if (!coin || !network || !address || !fee) throw new Refusal(`Invalid memo "${text}"`);
  return { coin, network, address, memo, fee };
}

/** Converts a decimal string to the smallest unit of a token with `precision` decimals. */
function toUnits(text: string, precision: number): bigint {
  // Works on digits to avoid floating-point errors: "0.25" with precision 4 becomes "0" + "2500",
  // so 2500. Surplus decimals are cut off, not rounded.
  const [whole = '', fraction = ''] = text.split('.');
  return BigInt(whole + fraction.slice(0, precision).padEnd(precision, '0'));
}

/** Checks a signed transfer to the bridge, broadcasts it and records the payment on the outside chain. */
function withdraw(world: World, chain: Chain, body: unknown) {
  const proof = readProof(body);
  const account = proof.signer.actor;
  // When a passkey signs, the transfer is an action inside another action. It is found by executing the
  // transaction on a copy of the chain.
  const { actions } = chain.copy(chain.now).executeSigned(checkProof(chain, proof));
  const transfer = actions.filter(isTransfer).find(({ data }) => data.to === 'norvix.wrap');
  // Also refuses a transaction that has no transfer to the bridge at all.
  if (transfer?.data.from !== account) throw new Refusal('This is not a transfer to the bridge');

  const { coin: code, network, address, memo, fee } = parseMemo(transfer.data.memo);
  const coin = COINS[chain.name].find((entry) => entry.coin === code);
  const wallet = coin?.wallets.find((entry) => entry.network === network);
  if (!coin || !wallet) throw new Refusal(`${code} cannot be withdrawn to ${network}`);
  const sent = parseAmount(transfer.data.quantity);
  // The contract is compared too, because another contract can issue a token with the same symbol.
  if (transfer.contract !== coin.xtokenContract || sent.symbol !== coin.xtokenSymbol) {
    throw new Refusal(`${sent.symbol} of ${transfer.contract} does not represent ${code}`);
  }
  if (/Ethereum|BEP20|Tavro/.test(wallet.chain) && !/^0x[\da-f]{40}$/i.test(address)) {
    throw new Refusal(`Invalid address "${address}"`);
  }

  const { quotes, withdrawals } = world.bridge[chain.name];
  const quote = quotes.get(String(fieldsOf(body).quoteId), chain.now());
  // A missing quote makes this false, which also keeps `quote.estimatedFee` below from being read
  // on undefined.
  const isQuoted = quote?.currency === wallet.symbol && quote.network === network;
  const feeUnits = toUnits(fee, sent.precision);
  // Compared in units, so "5" and "5.0" count as the same fee.
  if (!isQuoted || toUnits(quote.estimatedFee, sent.precision) !== feeUnits) {
    throw new Refusal('The fee differs from the quoted one');
  }
  // An amount equal to the fee is refused as well, since nothing would arrive.
  if (sent.units <= feeUnits) throw new Refusal('The amount does not cover the fee');
  if (world.members[chain.name].of(account).features.bridge !== 'TRUE') {
    throw new Refusal('This account may not use the bridge', undefined, 403);
  }

  // The first step that changes the real chain. Every check that can refuse the withdrawal must
  // come before it, or the tokens would move without a payout being recorded.
  const { id: transaction } = pushTransaction(chain, packProof(chain, proof));
  // If the transfer was dropped, there is nothing to pay out.
  if (!chain.signedTransaction(transaction)) return { success: true, id: transaction };
  // For 100 XUSDC and a fee of 5, 100000000 - 5000000 leaves 95000000 units. The symbol is dropped
  // because the record names the outside coin.
  const amount = formatAmount({ ...sent, units: sent.units - feeUnits }).split(' ')[0] ?? '';
  // Unique because records are only ever appended here.
  const id = `withdrawal-${withdrawals.length + 1}`;
  const created = new Date(chain.now()).toISOString();
  withdrawals.push({
    id,
    account,
    coin: code,
    network,
    amount,
    address,
    created,
    transaction,
    ...(memo && { memo }),
  });
  return { success: true, id };
}

function history({ bridge }: World, chain: Chain, account: string) {
  // `filter` makes a new array, so reversing it to put the newest first leaves the stored order
  // intact.
  const swaps = bridge[chain.name].withdrawals
    .filter((withdrawal) => withdrawal.account === account)
    .map(({ id, amount, coin, network, created, address, transaction }) => ({
      id,
      status: 'success',
      amount,
      currency: coin,
      network,
      created,
      withdrawalAddress: address,
      withdrawalHash: transaction,
    }))
    .reverse();
  // Everything fits on one page, whose size is the number of results, or 0 if there are none.
  const { length } = swaps;
  const pages = { page: 1, pageSize: length, totalPages: 1 };
  return { swaps, ...pages, numberOfElements: length, totalElements: length };
}

const SERVICE_PATHS = perNetwork((network) =>
  network === 'norvix' ? 'norvix-wrap-public2' : 'norvix-wrap-testnet-public2',
);

export const wrapServices: Service[] = Object.values(
  perNetwork((network) => {
    // Looks the chain up for each request, because a reset of the sandbox replaces the world.
    const chainOf = ({ world }: ServiceRequest) => world.norvix[network];
    return {
      name: `explorer-api/${SERVICE_PATHS[network]}`,
      handle: routes({
        'POST /address/generate': (request) => generateAddress(chainOf(request), request.body),
        'POST /withdraw': (request) => withdraw(request.world, chainOf(request), request.body),
        'GET /withdrawals/*': (request, account = '') =>
          history(request.world, chainOf(request), account),
      }),
    };
  }),
);
